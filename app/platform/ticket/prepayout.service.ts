import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { Observable, retry } from 'rxjs';
import { unansweredPause } from '../retry-pause';
import { DomainService } from '../start-up/domain.service';
import type { OvixResponse } from '../start-up/ovix-response';

/** Answers offers to cash a ticket out. The operator pays an offer once, so asking again is safe. */
@Service()
export class PrepayoutService {
  private readonly http = inject(HttpClient);
  private readonly address = `${inject(DomainService).getAddress()}/ticket/cash-outs`;

  acceptPrepayment(prepaymentUuid: string): Observable<OvixResponse> {
    return this.answer(prepaymentUuid, true);
  }

  rejectPrepayment(prepaymentUuid: string): Observable<OvixResponse> {
    return this.answer(prepaymentUuid, false);
  }

  private answer(prepaymentUuid: string, accept: boolean): Observable<OvixResponse> {
    return this.http
      .post<OvixResponse>(`${this.address}/${encodeURIComponent(prepaymentUuid)}`, { accept })
      .pipe(retry({ count: 8, delay: unansweredPause }));
  }
}
