import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { catchError, map, Observable, of, tap, throwError, timeout } from 'rxjs';
import { AuthStateService } from '../base/auth-state.service';
import { CurrentPlayerService } from '../base/current-player.service';
import { DomainService } from '../base/domain.service';
import type { OvixResponse } from '../base/ovix-response';
import { retryUntilAnswered } from '../base/retry-pause';
import { MoneyJournalService } from '../money/money-journal.service';
import { isSessionOver } from '../money/movement';
import type { MovementKind, Outcome } from '../money/movement';
import { EarlierOrderService } from './earlier-order.service';
import { OpenSlip } from './open-slip';
import { betKey, toOrderedSlip } from './placement';
import type { PlacementResult, TicketOrder } from './placement';
import type { AuthorizationAnswer } from './played-ticket';
import { withOwnStake } from './stake';

/** What is kept of an order, or of a change that the player has accepted. */
interface OrderNote {
  /** What stood on the slip. */
  bet: string;
  changedTicket?: string;
}

export type OrderOutcome = Outcome<PlacementResult, OrderNote>;

export type ChangeReply = OvixResponse<AuthorizationAnswer> & Partial<Pick<OrderOutcome, 'seen'>>;

const answerTimeMs = 20_000;

/** Sends the slip so that each order is a ticket once or never, and its result is always known. */
@Service()
export class TicketOrdersService {
  private readonly http = inject(HttpClient);
  private readonly address = `${inject(DomainService).getAddress()}/ticket`;
  private readonly moneyJournalService = inject(MoneyJournalService);
  private readonly slip = inject(OpenSlip);
  private readonly player = inject(CurrentPlayerService).uuid;
  private readonly authStateService = inject(AuthStateService);
  private readonly translateService = inject(TranslateService);

  private readonly orders: MovementKind<PlacementResult, OrderNote> = {
    name: 'ticket',
    ask: ({ id, note: { changedTicket } }, lost) =>
      changedTicket ? this.acceptChange(changedTicket) : this.resultOf(id, lost),
  };
  /** Of the order whose result came last. */
  private bet: string | undefined;

  /** Results of earlier visits and other tabs that this one is to tell. */
  readonly untold: Observable<Observable<OrderOutcome>> = this.moneyJournalService
    .untold(this.orders)
    .pipe(map((outcome) => this.remember(outcome)));
  /** Whether a result is waited for: at once, and whenever another tab begins or ends to wait. */
  readonly waits: Observable<boolean> = this.moneyJournalService.waits(this.orders);

  constructor() {
    inject(EarlierOrderService).handOverTo(this.orders.name);
  }

  /**
   * While the result of an earlier order is unknown, that result is the answer. Ends without one when
   * another tab orders in the same instant.
   */
  place(order: TicketOrder): Observable<OrderOutcome> {
    const send = (id: string) => this.post<PlacementResult>(`orders/${id}`, order);
    return this.remember(
      this.moneyJournalService.start(this.orders, { bet: this.openBet() }, send),
    );
  }

  isWaiting(): boolean {
    return this.moneyJournalService.isWaiting(this.orders);
  }

  /** An order may have become a ticket unheard. Of a player whose record is not here, nobody knows. */
  mayBePending(): boolean {
    return this.player.get() ? this.isWaiting() : this.authStateService.isAuthenticated();
  }

  /** The slip holds another bet by now than the one that the last result is about. */
  isSlipNewer(): boolean {
    return this.slip.state.matches.length > 0 && this.openBet() !== this.bet;
  }

  /** Since the order of the last result the slip has changed, has gone, or is on its way again. */
  isOvertaken(): boolean {
    return this.openBet() !== this.bet || this.isWaiting();
  }

  /** An answer counts once, so a lost "no" is sent again. A "yes" moves money. */
  answerChange(ticketUuid: string, accept: boolean): Observable<ChangeReply> {
    if (!accept) {
      const reply = this.review(ticketUuid, false).pipe(timeout(answerTimeMs));
      return reply.pipe(retryUntilAnswered());
    }
    const note = { bet: this.openBet(), changedTicket: ticketUuid };
    const send = () => this.acceptChange(ticketUuid);
    return this.remember(this.moneyJournalService.startBeside(this.orders, note, send)).pipe(
      map(({ result, seen }) => ({
        ovixResponseStatus: result.outcome === 'placed' ? 'OK' : 'ERROR',
        message: result.outcome === 'changed' ? '' : result.message,
        ...{ seen, data: { ticketUuid, accepted: true } },
      })),
    );
  }

  saveExpress(order: TicketOrder): Observable<OvixResponse<{ code: string }>> {
    return this.post<OvixResponse<{ code: string }>>('express', order).pipe(timeout(answerTimeMs));
  }

  /** Never a second order: the money may have moved already. */
  private resultOf(orderId: string, lost: unknown): Observable<PlacementResult> {
    return this.post<PlacementResult>(`orders/${encodeURIComponent(orderId)}/result`, null).pipe(
      map((result) =>
        result.outcome === 'refused' && isSessionOver(lost) ? this.notLoggedIn() : result,
      ),
    );
  }

  /**
   * The operator confirms a ticket that he has sold without a session too: where he asks for one, there
   * is no ticket.
   */
  private acceptChange(ticketUuid: string): Observable<PlacementResult> {
    return this.review(ticketUuid, true).pipe(
      map(({ ovixResponseStatus, message }): PlacementResult =>
        ovixResponseStatus === 'OK'
          ? { outcome: 'placed', ticketUuid, message }
          : { outcome: 'refused', reason: 'other', message },
      ),
      catchError((error: unknown) =>
        isSessionOver(error) ? of(this.notLoggedIn()) : throwError(() => error),
      ),
    );
  }

  private notLoggedIn(): PlacementResult {
    const message = this.translateService.instant('ticket.log_in') as string;
    return { outcome: 'refused', reason: 'other', message };
  }

  private review(ticketUuid: string, accept: boolean) {
    const path = `reviews/${encodeURIComponent(ticketUuid)}`;
    return this.post<OvixResponse<AuthorizationAnswer>>(path, { accept });
  }

  /** It stays the same bet when its gift goes, by being spent or with a reload. */
  private openBet(): string {
    return betKey(toOrderedSlip(withOwnStake(this.slip.state)));
  }

  private remember(outcome: Observable<OrderOutcome>): Observable<OrderOutcome> {
    return outcome.pipe(tap(({ note }) => (this.bet = note.bet)));
  }

  private post<T>(path: string, body: object | null): Observable<T> {
    return this.http.post<T>(`${this.address}/${path}`, body);
  }
}
