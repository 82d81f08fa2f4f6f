import { HttpErrorResponse } from '@angular/common/http';
import { fromEvent, Observable, race, throwError, timer } from 'rxjs';

const longestPause = 30_000;

/**
 * For `retry`: grows up to half a minute, scattered so that not all clients return at once. It ends
 * when the device has its line back.
 */
export function retryPause(_error: unknown, failures: number): Observable<unknown> {
  const pause = Math.min(1000 * 2 ** (failures - 1), longestPause) * (0.5 + Math.random() / 2);
  return race(timer(pause), fromEvent(window, 'online'));
}

/** The same for requests that may be sent again; an answer that refuses them is the last word. */
export function unansweredPause(error: unknown, failures: number): Observable<unknown> {
  const isAnswered = error instanceof HttpErrorResponse && error.status > 0 && error.status < 500;
  return isAnswered ? throwError(() => error) : retryPause(error, failures);
}
