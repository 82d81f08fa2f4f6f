/*
 * Loads express tickets with two GET requests below one address, by code as a query parameter or
 * by id as part of the path. Each subscription sends its own request, and nothing is kept between
 * calls.
 */
import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { Observable } from 'rxjs';
import { DomainService } from '../base/configuration/domain.service';
import { answeredInTime } from '../base/requests/answered-in-time';
import type { XTicketReply } from './express-ticket';
import type { PlayedTicket } from './played-ticket';

/** Express tickets. They are saved under a code, and anybody who enters the code can play them. */
@Service()
export class XTicketService {
  private readonly http = inject(HttpClient);
  private readonly address = `${inject(DomainService).getAddress()}/ticket/express`;

  /**
   * The reply may be null, which callers have to handle.
   */
  getXTicketByCode(code: string): Observable<XTicketReply | null> {
    return answeredInTime(this.http.get<XTicketReply | null>(this.address, { params: { code } }));
  }

  /**
   * The id is encoded so that it stays one segment of the path: "a/b" is sent as "a%2Fb".
   */
  getTranslatedXTicketByUuid(uuid: string): Observable<PlayedTicket | null> {
    return answeredInTime(
      this.http.get<PlayedTicket | null>(`${this.address}/${encodeURIComponent(uuid)}`),
    );
  }
}
