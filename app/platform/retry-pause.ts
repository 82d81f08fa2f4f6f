import { HttpErrorResponse } from '@angular/common/http';
import { Observable, throwError, timer } from 'rxjs';

const longestPause = 30_000;

/** For `retry`: grows up to half a minute, scattered so that not all clients return at once. */
export function retryPause(_error: unknown, failures: number): Observable<number> {
  return timer(Math.min(1000 * 2 ** (failures - 1), longestPause) * (0.5 + Math.random() / 2));
}

/** The same for requests that may be sent again; an answer that refuses them is the last word. */
export function unansweredPause(error: unknown, failures: number): Observable<number> {
  const isAnswered = error instanceof HttpErrorResponse && error.status > 0 && error.status < 500;
  return isAnswered ? throwError(() => error) : retryPause(error, failures);
}
