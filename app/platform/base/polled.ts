import {
  BehaviorSubject,
  catchError,
  distinctUntilChanged,
  EMPTY,
  exhaustMap,
  filter,
  MonoTypeOperatorFunction,
  Observable,
  Subject,
  switchMap,
  timer,
} from 'rxjs';
import { retryUntilAnswered } from './retry-pause';

/** An answer of the back end that is kept current for the life of the page. */
export class Polled<T> {
  private readonly requests = new Subject<Observable<T>>();
  private readonly answer = new BehaviorSubject<T | null>(null);

  /**
   * Silent until the first answer. Each call of `poll` tells its first answer, also an equal one;
   * later answers are told only when they differ.
   */
  readonly changes: Observable<T> = this.answer.pipe(filter((answer) => answer !== null));

  /** The same with null until the first answer. */
  readonly changesFromNull: Observable<T | null> = this.answer.asObservable();

  constructor(period = 5 * 60_000) {
    this.requests
      .pipe(
        switchMap((request) =>
          timer(0, period).pipe(
            exhaustMap(() =>
              request.pipe(
                retryUntilAnswered(),
                catchError((error: unknown) => {
                  console.error('Refused; the former answer stays until the next time', error);
                  return EMPTY;
                }),
              ),
            ),
            whenContentChanges(),
          ),
        ),
      )
      .subscribe(this.answer);
  }

  /** Asks now and from time to time; replaces what was asked before. */
  poll(request: Observable<T>): void {
    this.requests.next(request);
  }
}

/** Compares the records as they arrived: callers write into them. */
export function whenContentChanges<T>(): MonoTypeOperatorFunction<T> {
  return distinctUntilChanged(
    (one: string, other: string) => one === other,
    (value: T) => JSON.stringify(value),
  );
}
