import { HttpErrorResponse } from '@angular/common/http';
import {
  fromEvent,
  merge,
  MonoTypeOperatorFunction,
  Observable,
  race,
  ReplaySubject,
  retry,
  Subject,
  throwError,
  timer,
} from 'rxjs';

const firstPauseMs = 1000;
const longestPauseMs = 30_000;

/**
 * Emits when the operator can be reached again after a lost connection, and when the player asks for another
 * try. Pauses before the next try then end at once.
 */
export const operatorIsBack = new Subject<void>();

/** The last request for data that got no answer. To subscribe to it sends it once more. */
export const unanswered = new ReplaySubject<Observable<unknown>>(1);

/**
 * Repeats a request until there is an answer, however long that takes. Use it only for requests that may
 * be sent twice. A refusal is an answer too: the request then fails.
 */
export function retryUntilAnswered<T>(): MonoTypeOperatorFunction<T> {
  return retry({ delay: unansweredPause });
}

/**
 * The same, but it gives up after some seconds. For requests that a screen waits for or can do without.
 */
export function retryBriefly<T>(): MonoTypeOperatorFunction<T> {
  return retry({
    count: 3,
    delay: (error, failures) => unansweredPause(error, failures, firstPauseMs / 2),
  });
}

/** The pause alone, for a `retry` that combines it with other events. */
export function unansweredPause(
  error: unknown,
  failures: number,
  firstMs = firstPauseMs,
): Observable<unknown> {
  return isRefusal(error)
    ? throwError((): unknown => error)
    : growingPause(failures, longestPauseMs, firstMs);
}

/**
 * Partly random, so that not all clients come back at the same moment. It ends early when
 * the connection is back.
 */
export function growingPause(
  failures: number,
  longestMs: number,
  firstMs = firstPauseMs,
): Observable<unknown> {
  const pauseMs = Math.min(firstMs * 2 ** (failures - 1), longestMs) * (0.5 + Math.random() / 2);
  return race(timer(pauseMs), merge(operatorIsBack, fromEvent(window, 'online')));
}

/**
 * Whether the operator has refused the request. The statuses "too late" and "too many" are no refusal:
 * they ask for another try.
 */
export function isRefusal(error: unknown): boolean {
  if (!(error instanceof HttpErrorResponse)) return false;
  const { status } = error;
  return status >= 400 && status < 500 && status !== 408 && status !== 429;
}
