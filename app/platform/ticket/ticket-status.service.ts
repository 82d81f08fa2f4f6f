import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { Observable, of } from 'rxjs';
import { DomainService } from '../base/configuration/domain.service';
import { answeredInTime } from '../base/requests/answered-in-time';
import type { FoundTicket, TicketCheck, TicketStatusReply } from './played-ticket';

/** Looks up any ticket by its code or uuid, also for visitors. */
@Service()
export class TicketStatusService {
  private readonly http = inject(HttpClient);
  private readonly address = `${inject(DomainService).getAddress()}/ticket`;

  /** Sent in the body, so that code and PIN are in no log and not in the browser's history. */
  getTicketByPinCode(form: { value: TicketCheck }): Observable<TicketStatusReply> {
    const { code, pin } = form.value;
    return answeredInTime(
      this.http.post<TicketStatusReply>(`${this.address}/check`, {
        code,
        pin,
      } satisfies TicketCheck),
    );
  }

  /** Always returns a record. `creationDate` is null when there is no such ticket. */
  getTicketByUuid(uuid: string): Observable<FoundTicket> {
    return uuid
      ? answeredInTime(
          this.http.get<FoundTicket>(`${this.address}/found/${encodeURIComponent(uuid)}`),
        )
      : of({ ITicket: { creationDate: null } });
  }
}
