import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { Observable, timeout } from 'rxjs';
import { DomainService } from '../base/configuration/domain.service';
import type { OvixResponse } from '../base/requests/ovix-response';
import { retryUntilAnswered } from '../base/requests/retry-pause';
import type { TicketAuthorization } from './played-ticket';
import { TicketOrdersService } from './ticket-orders.service';
import type { ChangeReply } from './ticket-orders.service';

/**
 * Time for all tries to load a changed ticket. Not longer, because the player can do
 * nothing else in this time.
 */
const patienceMs = 15_000;

/**
 * Submitted tickets that the operator has changed. The player's answer counts only once,
 * so it may be sent again.
 */
@Service()
export class TicketAuthService {
  private readonly http = inject(HttpClient);
  private readonly ticketOrdersService = inject(TicketOrdersService);
  private readonly address = `${inject(DomainService).getAddress()}/ticket`;

  getTicketAuthByUuid(ticketUuid: string): Observable<TicketAuthorization> {
    return this.http
      .get<TicketAuthorization>(`${this.address}/reviews/${encodeURIComponent(ticketUuid)}`)
      .pipe(retryUntilAnswered(), timeout(patienceMs));
  }

  acceptOrRejectChangedRequestByUuid(ticketUuid: string, accept: boolean): Observable<ChangeReply> {
    return this.ticketOrdersService.answerChange(ticketUuid, accept);
  }

  /** The operator has refused an order and offered a changed ticket instead. The player declines it. */
  rejectChangedRequestById(banAuthId: string): Observable<OvixResponse> {
    return this.http
      .post<OvixResponse>(`${this.address}/denied/${encodeURIComponent(banAuthId)}/reject`, {})
      .pipe(retryUntilAnswered());
  }
}
