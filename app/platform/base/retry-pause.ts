import { HttpErrorResponse } from '@angular/common/http';
import {
  fromEvent,
  merge,
  MonoTypeOperatorFunction,
  Observable,
  race,
  retry,
  Subject,
  throwError,
  timer,
} from 'rxjs';

const firstPauseMs = 1000;
const longestPauseMs = 30_000;

/** Emits when the operator has been reached again after a loss: who waits to try again need not wait. */
export const operatorIsBack = new Subject<void>();

/**
 * Asks again until there is an answer, however long that takes; only for what may be sent twice. A
 * refusal is an answer, and fails.
 */
export function retryUntilAnswered<T>(): MonoTypeOperatorFunction<T> {
  return retry({ delay: unansweredPause });
}

/** The same, but only within some seconds: for what a screen waits for, or can do without. */
export function retryBriefly<T>(): MonoTypeOperatorFunction<T> {
  return retry({
    count: 3,
    delay: (error, failures) => unansweredPause(error, failures, firstPauseMs / 2),
  });
}

/** For a `retry` that knows of another event that ends the pause. */
export function unansweredPause(
  error: unknown,
  failures: number,
  firstMs = firstPauseMs,
): Observable<unknown> {
  return isRefusal(error)
    ? throwError((): unknown => error)
    : growingPause(failures, longestPauseMs, firstMs);
}

/** Scattered, so that not all clients return at once. It ends when the line is back. */
export function growingPause(
  failures: number,
  longestMs: number,
  firstMs = firstPauseMs,
): Observable<unknown> {
  const pauseMs = Math.min(firstMs * 2 ** (failures - 1), longestMs) * (0.5 + Math.random() / 2);
  return race(timer(pauseMs), merge(operatorIsBack, fromEvent(window, 'online')));
}

/** The operator has understood and said no; "too late" and "too many" only ask for another try. */
function isRefusal(error: unknown): boolean {
  if (!(error instanceof HttpErrorResponse)) return false;
  const { status } = error;
  return status >= 400 && status < 500 && status !== 408 && status !== 429;
}
