import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { catchError, Observable, of } from 'rxjs';
import { DomainService } from '../base/configuration/domain.service';
import { answeredInTime } from '../base/requests/answered-in-time';
import { playerTimeZone } from '../base/requests/player-time-zone';
import type {
  ExefeedTicket,
  NsoftTicketRecord,
  TransactionFilter,
  TransactionHistoryFilter,
  TransactionsInfo,
} from './transaction-records';

/** What has moved on the player's accounts. */
@Service()
export class UserTransactionsService {
  private readonly http = inject(HttpClient);
  private readonly address = `${inject(DomainService).getAddress()}/payments/transactions`;

  /** A page by its number; null when it does not come. */
  getFilteredUserTransaction(filter: TransactionFilter): Observable<TransactionsInfo | null> {
    return this.getPage('pages', filter);
  }

  /** A page by a cursor; null when it does not come. */
  getFilteredUserTransactionHistory(
    filter: TransactionHistoryFilter,
  ): Observable<TransactionsInfo | null> {
    return this.getPage('history', filter);
  }

  /** Prepares the view of the provider's tickets. It opens without this too, only later. */
  getNSoftKey(): void {
    this.http
      .post(`${this.address}/provider-key`, null)
      .pipe(catchError(() => of(null)))
      .subscribe();
  }

  /** What the authority knows about a ticket; null when it does not come. */
  getTicketDetailsByETicketId(eTicketId: string): Observable<{ uisQrUrl?: string } | null> {
    const address = `${this.address}/e-tickets/${encodeURIComponent(eTicketId)}`;
    return this.http.get<{ uisQrUrl?: string }>(address).pipe(catchError(() => of(null)));
  }

  getNSoftTicketDetails(
    userUuid: string,
    ticketNumber: string,
    application = '',
    eTicketId = '',
  ): Observable<NsoftTicketRecord[]> {
    const params = { userUuid, application, eTicketId };
    const address = `${this.address}/nsoft-tickets/${encodeURIComponent(ticketNumber)}`;
    return this.http.get<NsoftTicketRecord[]>(address, { params });
  }

  /** null when the ticket does not come. */
  getTranslatedExefeedTicketDetails(
    ticketNumber: string,
    application = '',
  ): Observable<{ ticketTranslation: ExefeedTicket } | null> {
    const address = `${this.address}/exefeed-tickets/${encodeURIComponent(ticketNumber)}`;
    return this.http
      .get<{ ticketTranslation: ExefeedTicket } | null>(address, { params: { application } })
      .pipe(catchError(() => of(null)));
  }

  private getPage(
    list: 'pages' | 'history',
    filter: TransactionFilter | TransactionHistoryFilter,
  ): Observable<TransactionsInfo | null> {
    const given = Object.entries(filter).filter(([, value]) => value !== null);
    const own = Object.fromEntries(given) as Record<string, string | number | boolean>;
    const params = { ...own, ...playerTimeZone() };
    return answeredInTime(
      this.http.get<TransactionsInfo>(`${this.address}/${list}`, { params }),
    ).pipe(catchError(() => of(null)));
  }
}
