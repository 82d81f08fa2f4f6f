import { Observable, timer } from 'rxjs';

const longestPause = 30_000;

/** For `retry`: grows up to half a minute, scattered so that not all clients return at once. */
export function retryPause(_error: unknown, failures: number): Observable<number> {
  return timer(Math.min(1000 * 2 ** (failures - 1), longestPause) * (0.5 + Math.random() / 2));
}
