import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { catchError, debounceTime, defer, EMPTY, of, switchMap, takeLast } from 'rxjs';
import { answeredInTime } from '../platform/base/requests/answered-in-time';
import {
  operatorIsBack,
  retryUntilAnswered,
  unanswered,
} from '../platform/base/requests/retry-pause';

const pauseMs = 3000;

/**
 * Finds out that the operator answers again when the connection for his messages does not tell: it never broke, or
 * was back before a slow request failed. While the player reads that something could not be loaded, the last
 * request without an answer is sent again. However much is missing, the operator gets only this one.
 */
export function awaitLostAnswers(): void {
  const isMissed = () => document.querySelector('tq-not-loaded') !== null;
  unanswered
    .pipe(
      debounceTime(pauseMs),
      switchMap((request) =>
        defer(() => (isMissed() ? answeredInTime(request.pipe(takeLast(1))) : EMPTY)).pipe(
          retryUntilAnswered(),
          // A refusal is an answer too.
          catchError(() => of(undefined)),
        ),
      ),
      takeUntilDestroyed(),
    )
    .subscribe(() => operatorIsBack.next());
}
