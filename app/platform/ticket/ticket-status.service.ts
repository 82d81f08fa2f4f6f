import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { Observable, of } from 'rxjs';
import { DomainService } from '../base/domain.service';
import type { FoundTicket, TicketStatusReply } from './played-ticket';

/** Looks up tickets of anybody, for everybody. */
@Service()
export class TicketStatusService {
  private readonly http = inject(HttpClient);
  private readonly address = `${inject(DomainService).getAddress()}/ticket`;

  /** Code and PIN travel in the body, where no log and no history keeps them. */
  getTicketByPinCode(form: {
    value: { code: string; pin: string };
  }): Observable<TicketStatusReply> {
    const { code, pin } = form.value;
    return this.http.post<TicketStatusReply>(`${this.address}/check`, { code, pin });
  }

  /** Always a record; `creationDate` is null when there is no such ticket. */
  getTicketByUuid(uuid: string): Observable<FoundTicket> {
    return uuid
      ? this.http.get<FoundTicket>(`${this.address}/found/${encodeURIComponent(uuid)}`)
      : of({ ITicket: { creationDate: null } });
  }
}
