import type { HttpErrorResponse } from '@angular/common/http';
import {
  BehaviorSubject,
  catchError,
  distinctUntilChanged,
  EMPTY,
  exhaustMap,
  filter,
  interval,
  MonoTypeOperatorFunction,
  Observable,
  of,
  startWith,
  Subject,
  switchMap,
} from 'rxjs';
import { retryUntilAnswered } from './retry-pause';

/** An answer of the back end that is requested again from time to time, as long as the page is open. */
export class Polled<T> {
  private readonly requests = new Subject<{ request: Observable<T>; none?: T }>();
  private readonly answer = new BehaviorSubject<T | null>(null);

  /**
   * Emits nothing until the first answer. After each call of `poll`, the first answer is emitted even
   * when it is equal to the last one. Later answers are emitted only when they are different.
   */
  readonly changes: Observable<T> = this.answer.pipe(filter((answer) => answer !== null));

  /** The same, but it begins with null. */
  readonly changesFromNull: Observable<T | null> = this.answer.asObservable();

  constructor(
    period = 5 * 60_000,
    whenChanged: MonoTypeOperatorFunction<T> = whenContentChanges(),
  ) {
    this.requests
      .pipe(
        switchMap(({ request, none }) =>
          // At once, so that an answer which was requested early is there for the first drawing.
          interval(period).pipe(
            startWith(0),
            exhaustMap(() =>
              request.pipe(
                retryUntilAnswered(),
                catchError(({ status, url }: HttpErrorResponse) => {
                  // With 401 the session has ended, which the player is told elsewhere.
                  if (status !== 401) {
                    console.error(`Refused (${status}), asked again later: ${url}`);
                  }
                  const hasNone = status === 404 && none !== undefined && !this.answer.value;
                  return hasNone ? of(none) : EMPTY;
                }),
              ),
            ),
            whenChanged,
          ),
        ),
      )
      .subscribe(this.answer);
  }

  /**
   * Sends the request now and from time to time. It replaces the request of an earlier call. `none` is the
   * answer of a back end that does not serve this address, so that no screen waits for it.
   */
  poll(request: Observable<T>, none?: T): void {
    this.requests.next({ request, none });
  }
}

/** Compares the records as they arrived, because callers may change them afterwards. */
export function whenContentChanges<T>(): MonoTypeOperatorFunction<T> {
  return distinctUntilChanged(
    (one: string, other: string) => one === other,
    (value: T) => JSON.stringify(value),
  );
}
