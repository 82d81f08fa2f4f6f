import { interval, map, Observable, race, skip } from 'rxjs';

const PATIENCE_SECONDS = 20;

/**
 * Fails when a request gets no answer in time. Each second is counted by itself, so that the time in
 * which the device was asleep does not count.
 */
export function answeredInTime<T>(
  request: Observable<T>,
  patienceSeconds = PATIENCE_SECONDS,
): Observable<T> {
  const givenUp = interval(1000).pipe(
    skip(patienceSeconds - 1),
    map(() => {
      throw new Error('No answer');
    }),
  );
  return race(request, givenUp);
}
