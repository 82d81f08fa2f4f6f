import { HttpClient, HttpErrorResponse } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { catchError, Observable, of, retry, timeout } from 'rxjs';
import { unansweredPause } from '../base/retry-pause';
import { DomainService } from '../base/domain.service';
import type { CashoutReply } from './cash-out';

const answerTimeMs = 10_000;
/** All tries together: the player can do nothing else meanwhile. */
const patienceMs = 30_000;

/** Answers offers to cash a ticket out. Each call ends with one reply, ours when the operator gives none. */
@Service()
export class PrepayoutService {
  private readonly http = inject(HttpClient);
  private readonly translateService = inject(TranslateService);
  private readonly address = `${inject(DomainService).getAddress()}/ticket/cash-outs`;

  /** The operator pays an offer once and repeats its answer, so asking again is safe. */
  acceptPrepayment(prepaymentUuid: string): Observable<CashoutReply> {
    return this.answer(prepaymentUuid, true).pipe(
      retry({ delay: unansweredPause }),
      timeout(patienceMs),
      catchError((error: unknown) => {
        // Neither says that nothing was paid: an earlier try may have arrived.
        const isLoggedOut = error instanceof HttpErrorResponse && error.status === 401;
        const text = isLoggedOut ? 'ticket.cash_out_logged_out' : 'ticket.cash_out_unknown';
        return failure(this.translateService.instant(text) as string);
      }),
    );
  }

  /** An offer ends by itself, so a lost "no" needs neither a second try nor words. */
  rejectPrepayment(prepaymentUuid: string): Observable<CashoutReply> {
    return this.answer(prepaymentUuid, false).pipe(catchError(() => failure('')));
  }

  private answer(prepaymentUuid: string, accept: boolean): Observable<CashoutReply> {
    return this.http
      .post<CashoutReply>(`${this.address}/${encodeURIComponent(prepaymentUuid)}`, { accept })
      .pipe(timeout(answerTimeMs));
  }
}

function failure(message: string): Observable<CashoutReply> {
  return of({ ovixResponseStatus: 'ERROR', message });
}
