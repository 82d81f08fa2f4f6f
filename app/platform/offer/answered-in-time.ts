import { interval, map, Observable, race, skip } from 'rxjs';

const PATIENCE_SECONDS = 20;

/**
 * Ends a request that gets no answer with an error. The seconds are counted one by one: a device
 * that slept meanwhile has not waited.
 */
export function answeredInTime<T>(request: Observable<T>): Observable<T> {
  const givenUp = interval(1000).pipe(
    skip(PATIENCE_SECONDS - 1),
    map(() => {
      throw new Error('No answer');
    }),
  );
  return race(request, givenUp);
}
