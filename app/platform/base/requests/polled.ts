import { HttpErrorResponse } from '@angular/common/http';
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
  startWith,
  Subject,
  switchMap,
} from 'rxjs';
import { retryUntilAnswered } from './retry-pause';

/** An answer of the back end that is requested again from time to time, as long as the page is open. */
export class Polled<T> {
  private readonly requests = new Subject<Observable<T>>();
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
        switchMap((request) =>
          // At once, so that an answer which was requested early is there for the first drawing.
          interval(period).pipe(
            startWith(0),
            exhaustMap(() =>
              request.pipe(
                retryUntilAnswered(),
                catchError((error: unknown) => {
                  // With 401 the session has ended, which the player is told elsewhere.
                  if (!(error instanceof HttpErrorResponse && error.status === 401)) {
                    console.error('Refused; the former answer stays until the next time', error);
                  }
                  return EMPTY;
                }),
              ),
            ),
            whenChanged,
          ),
        ),
      )
      .subscribe(this.answer);
  }

  /** Sends the request now and from time to time. It replaces the request of an earlier call. */
  poll(request: Observable<T>): void {
    this.requests.next(request);
  }
}

/** Compares the records as they arrived, because callers may change them afterwards. */
export function whenContentChanges<T>(): MonoTypeOperatorFunction<T> {
  return distinctUntilChanged(
    (one: string, other: string) => one === other,
    (value: T) => JSON.stringify(value),
  );
}
