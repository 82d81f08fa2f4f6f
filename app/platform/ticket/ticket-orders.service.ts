import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { catchError, map, Observable, of, tap, throwError, timeout } from 'rxjs';
import { DomainService } from '../base/configuration/domain.service';
import { isTerminalPage } from '../base/page/terminal-page';
import type { OvixResponse } from '../base/requests/ovix-response';
import { retryUntilAnswered } from '../base/requests/retry-pause';
import { AuthStateService } from '../base/session/auth-state.service';
import { CurrentPlayerService } from '../base/session/current-player.service';
import { MoneyJournalService } from '../money/money-journal.service';
import { isSessionOver } from '../money/movement';
import type { MovementKind, Outcome } from '../money/movement';
import { OpenSlip } from './open-slip';
import { betKey, toOrderedSlip } from './placement';
import type { OfferAnswer, PlacementResult, TicketOrder } from './placement';
import type { AuthorizationReply } from './played-ticket';
import { withOwnStake } from './stake';
import { StoredSlipsService } from './stored-slips.service';

/** What the journal stores about an order, or about a changed ticket that the player has accepted. */
interface OrderNote {
  /** The picks, systems and stake of the slip, see `betKey`. */
  bet: string;
  changedTicket?: string;
}

export type OrderOutcome = Outcome<PlacementResult, OrderNote>;

export type ChangeReply = AuthorizationReply & Partial<Pick<OrderOutcome, 'seen'>>;

const answerTimeMs = 20_000;

/**
 * Sends the open slip to the operator. Each order becomes one ticket or none, and its
 * result is always found out.
 */
@Service()
export class TicketOrdersService {
  private readonly http = inject(HttpClient);
  private readonly address = `${inject(DomainService).getAddress()}/ticket`;
  private readonly moneyJournalService = inject(MoneyJournalService);
  private readonly slip = inject(OpenSlip);
  private readonly storedSlips = inject(StoredSlipsService);
  private readonly player = inject(CurrentPlayerService).uuid;
  private readonly authStateService = inject(AuthStateService);
  private readonly translateService = inject(TranslateService);

  private readonly orders: MovementKind<PlacementResult, OrderNote> = {
    name: 'ticket',
    ask: ({ id, note: { changedTicket } }, lost) =>
      changedTicket ? this.acceptChange(changedTicket) : this.resultOf(id, lost),
  };
  /** The bet of the order whose result came last. */
  private bet: string | undefined;

  /** Results from earlier visits and other tabs that this tab has to show. */
  readonly untold: Observable<Observable<OrderOutcome>> = this.moneyJournalService
    .untold(this.orders)
    .pipe(map((outcome) => this.remember(outcome)));
  /**
   * Whether an order still waits for its result. Emits at once, and whenever another tab
   * begins or stops waiting.
   */
  readonly waits: Observable<boolean> = this.moneyJournalService.waits(this.orders);

  /**
   * Places the slip. While the result of an earlier order is unknown, that result is the answer.
   * Completes without a result when another tab places an order at the same moment.
   */
  place(order: TicketOrder): Observable<OrderOutcome> {
    const send = (id: string) => this.post<PlacementResult>(`orders/${id}`, order);
    return this.remember(
      this.moneyJournalService.startOrFollow(this.orders, { bet: this.openBet() }, send),
    );
  }

  isWaiting(): boolean {
    return this.moneyJournalService.isWaiting(this.orders);
  }

  /**
   * Whether an order may have been placed whose result the player does not know. Before his record has
   * arrived this is uncertain, so it counts as yes.
   */
  mayBePending(): boolean {
    return this.player.get() ? this.isWaiting() : this.authStateService.isAuthenticated();
  }

  /** Whether the player has begun another bet since the order whose result came last. */
  isSlipNewer(): boolean {
    return this.slip.state.matches.length > 0 && this.openBet() !== this.bet;
  }

  /**
   * Whether the slip has changed, was emptied, or is being placed again since the order
   * whose result came last.
   */
  isOvertaken(): boolean {
    return this.openBet() !== this.bet || this.isWaiting();
  }

  /**
   * A "no" may be sent again when it is lost, because only the first answer counts. A "yes" moves money,
   * so the journal sends it.
   */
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
        seen,
        data: { ticketUuid, accepted: true },
      })),
    );
  }

  saveExpress(order: TicketOrder): Observable<OvixResponse<{ code: string }>> {
    return this.post<OvixResponse<{ code: string }>>('express', order).pipe(timeout(answerTimeMs));
  }

  /**
   * Asks for the result of an order and never sends the order again, because the money
   * may already have moved.
   */
  private resultOf(orderId: string, lost: unknown): Observable<PlacementResult> {
    return this.post<PlacementResult>(`orders/${encodeURIComponent(orderId)}/result`, null).pipe(
      map((result) =>
        result.outcome === 'refused' && isSessionOver(lost) ? this.notLoggedIn() : result,
      ),
    );
  }

  /**
   * Accepts a changed ticket. When it is already sold, the operator confirms that even without a session.
   * So when he asks for a session, no ticket was sold.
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
    const key = isTerminalPage ? 'ticket.insert_card_first' : 'ticket.log_in';
    const message = this.translateService.instant(key) as string;
    return { outcome: 'refused', reason: 'other', message };
  }

  private review(ticketUuid: string, accept: boolean) {
    const path = `reviews/${encodeURIComponent(ticketUuid)}`;
    return this.post<AuthorizationReply>(path, { accept } satisfies OfferAnswer);
  }

  /**
   * The open bet without its gift. It must stay the same when the gift goes, because it was used or
   * the page was reloaded.
   */
  private openBet(): string {
    return betKey(toOrderedSlip(withOwnStake(this.slip.state)));
  }

  private remember(outcome: Observable<OrderOutcome>): Observable<OrderOutcome> {
    // He may have left when the result arrives.
    const player = this.player.get();
    return outcome.pipe(
      tap(({ result, note: { bet } }) => {
        this.bet = bet;
        if (result.outcome === 'placed') this.storedSlips.forgetPlaced(bet, player);
      }),
    );
  }

  private post<T>(path: string, body: object | null): Observable<T> {
    return this.http.post<T>(`${this.address}/${path}`, body);
  }
}
