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
  switchMap,
  takeUntil,
  tap,
  throwError,
  timeout,
  timer,
} from 'rxjs';
import { DomainService } from '../base/configuration/domain.service';
import { WebsocketService } from '../base/feed/websocket.service';
import { answeredInTime } from '../base/requests/answered-in-time';
import { operatorNow } from '../base/requests/operator-time';
import { playerTimeZone } from '../base/requests/player-time-zone';
import { offersCashOuts } from './cash-out';
import {
  isOpenTicket,
  isOverMatch,
  matchesOf,
  type PlayedTicket,
  type PlayedTicketMatch,
  type PlayedTicketsPage,
  type TicketReply,
} from './played-ticket';

/** Price and scores of an open ticket change without a message, so it is loaded this often. */
const usualAgeMs = 2000;
const answerTimeMs = 5000;
/**
 * A message of the operator waits this long. What this client has done itself is told by its answer as well, and one
 * reload is enough for both.
 */
const newsTimeMs = 200;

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
    const own = query instanceof HttpParams ? query : toHttpParams(query);
    const params = own.appendAll(playerTimeZone());
    return this.http
      .get<PlayedTicketsPage>(this.address, { params })
      .pipe(answeredInTime, catchError(noSession));
  }

  getTicketByUuid(uuid: string): Observable<TicketReply | null> {
    return this.http
      .get<TicketReply | null>(`${this.address}/${encodeURIComponent(uuid)}`)
      .pipe(catchError(noSession));
  }

  /** Emits the ticket now and each time it is loaded again, with its current price and scores. */
  followTicket(uuid: string, ageMs = usualAgeMs): Observable<PlayedTicket> {
    let mayChange = () => true;
    const reloads = this.getReloadPlayedTicketsObservable();
    const changes = timer(ageMs, ageMs).pipe(filter(() => mayChange()));
    return this.getTicketByUuid(uuid).pipe(
      timeout(answerTimeMs),
      tap((reply) => (mayChange = () => !!reply && changesSilently(reply.ITicket))),
      catchError(() => EMPTY),
      repeat({ delay: () => race(changes, reloads) }),
      filter((reply) => reply !== null),
      map(({ ITicket }) => ITicket),
    );
  }

  /** Emits when the lists of tickets may be out of date. */
  getReloadPlayedTicketsObservable(): Observable<void> {
    const news = this.outdated.pipe(
      switchMap(() => timer(newsTimeMs).pipe(takeUntil(this.reloads))),
    );
    return merge(this.reloads, news).pipe(map(() => undefined));
  }

  reloadPlayedTickets(): void {
    this.reloads.next();
  }
}

/** Whether the ticket can change without a message: its price with the odds, its scores during a match. */
function changesSilently(ticket: PlayedTicket): boolean {
  const isRunning = (match: PlayedTicketMatch) =>
    match.kickOffTime <= operatorNow() && !isOverMatch(match);
  return isOpenTicket(ticket) && (offersCashOuts() || matchesOf(ticket).some(isRunning));
}

function toHttpParams(query: TicketHistoryParams): HttpParams {
  const given = Object.entries(query).filter(([, value]) => value !== null);
  return new HttpParams({ fromObject: Object.fromEntries(given) });
}

function noSession(error: HttpErrorResponse): Observable<null> {
  return error.status === 401 ? of(null) : throwError(() => error);
}
