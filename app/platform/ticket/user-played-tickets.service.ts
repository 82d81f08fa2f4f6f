import { HttpClient, HttpErrorResponse, HttpParams } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import {
  catchError,
  EMPTY,
  filter,
  map,
  merge,
  Observable,
  of,
  race,
  repeat,
  Subject,
  tap,
  throwError,
  timeout,
  timer,
} from 'rxjs';
import { DomainService } from '../base/configuration/domain.service';
import { WebsocketService } from '../base/feed/websocket.service';
import { answeredInTime } from '../base/requests/answered-in-time';
import {
  isOpenTicket,
  type PlayedTicket,
  type PlayedTicketsPage,
  type TicketReply,
} from './played-ticket';

/** The price of an open ticket changes with the odds without a message, so it is loaded this often. */
const usualPriceAgeMs = 2000;
const answerTimeMs = 5000;

/** The query for lists whose pages begin at the id of a ticket. */
export class TicketHistoryParams {
  /** null means any day. */
  day: 'today' | 'yesterday' | null = null;
  ticketHistoryView: 'ALL' | 'WINNING' | 'LOST' | 'OPEN' = 'ALL';
  /** The id at which the page begins; null for the newest tickets. */
  startId: string | null = null;
  /** True for tickets that are older than `startId`, false for newer ones. */
  previousNext: boolean | null = null;
}

/** The tickets that the player has placed. */
@Service()
export class UserPlayedTicketsService {
  private readonly http = inject(HttpClient);
  private readonly address = `${inject(DomainService).getAddress()}/ticket/played`;
  private readonly outdated = inject(WebsocketService).whenOutdated('tickets');
  private readonly reloads = new Subject<void>();

  /** null only when the session has ended. Any other failure is an error. */
  getPlayedTickets(query: TicketHistoryParams | HttpParams): Observable<PlayedTicketsPage | null> {
    const params = query instanceof HttpParams ? query : toHttpParams(query);
    return this.http
      .get<PlayedTicketsPage>(this.address, { params })
      .pipe(answeredInTime, catchError(noSession));
  }

  getTicketByUuid(uuid: string): Observable<TicketReply | null> {
    return this.http
      .get<TicketReply | null>(`${this.address}/${encodeURIComponent(uuid)}`)
      .pipe(catchError(noSession));
  }

  /** Emits the ticket now and each time it is loaded again, with its current price. */
  followTicket(uuid: string, priceAgeMs = usualPriceAgeMs): Observable<PlayedTicket> {
    let isOpen = true;
    const reloads = this.getReloadPlayedTicketsObservable();
    return this.getTicketByUuid(uuid).pipe(
      timeout(answerTimeMs),
      tap((reply) => (isOpen = !!reply && isOpenTicket(reply.ITicket))),
      catchError(() => EMPTY),
      repeat({ delay: () => (isOpen ? race(timer(priceAgeMs), reloads) : reloads) }),
      filter((reply) => reply !== null),
      map(({ ITicket }) => ITicket),
    );
  }

  /** Emits when the lists of tickets may be out of date. */
  getReloadPlayedTicketsObservable(): Observable<void> {
    return merge(this.reloads, this.outdated).pipe(map(() => undefined));
  }

  reloadPlayedTickets(): void {
    this.reloads.next();
  }
}

function toHttpParams(query: TicketHistoryParams): HttpParams {
  const given = Object.entries(query).filter(([, value]) => value !== null);
  return new HttpParams({ fromObject: Object.fromEntries(given) });
}

function noSession(error: HttpErrorResponse): Observable<null> {
  return error.status === 401 ? of(null) : throwError(() => error);
}
