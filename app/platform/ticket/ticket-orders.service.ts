import { HttpClient, HttpErrorResponse } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import {
  catchError,
  distinctUntilChanged,
  map,
  Observable,
  race,
  retry,
  switchMap,
  tap,
  throwError,
  timeout,
} from 'rxjs';
import { AuthStateService } from '../base/auth-state.service';
import { UserInfoService } from '../account/user-info.service';
import { unansweredPause } from '../base/retry-pause';
import { DomainService } from '../base/domain.service';
import type { OvixResponse } from '../base/ovix-response';
import { PlatformStorage } from '../base/platform-storage';
import { WebsocketService } from '../base/websocket.service';
import { inTurn, markOnItsWay, noLongerOnItsWay } from './on-its-way';
import { OpenSlip } from './open-slip';
import { betKey, toOrderedSlip } from './placement';
import type { PlacementResult, TicketOrder } from './placement';
import type { AuthorizationAnswer } from './played-ticket';
import { withOwnStake } from './stake';

/** Like the slip it outlives its tab and is seen by all the others, but by its own player only. */
const pendingKey = (player: string | undefined) => `pending-order.${player}`;
/** Afterwards the result is asked for; the operator may still be deciding. */
export const answerTimeMs = 20_000;

/** What may have become a ticket without the player knowing: an order, or a change that he accepted. */
interface Pending {
  orderId?: string;
  changedTicket?: string;
  /** What stood on the slip. */
  bet?: string;
}

/** It is certain that nothing was placed, and nobody is logged in. */
class NotLoggedIn extends Error {}

/** The key of the text for an order or an accepted change that ended without a result. */
export const placementFailureText = (error: unknown): string =>
  error instanceof NotLoggedIn ? 'ticket.log_in' : 'ticket.result_unknown';

const isSessionOver = (error: unknown) =>
  error instanceof HttpErrorResponse && error.status === 401;

/** Sends orders so that each one is a ticket once or never, and its result is always known. */
@Service()
export class TicketOrdersService {
  private readonly http = inject(HttpClient);
  private readonly storage = inject(PlatformStorage);
  private readonly address = `${inject(DomainService).getAddress()}/ticket`;
  private readonly slip = inject(OpenSlip);
  private readonly authStateService = inject(AuthStateService);
  /** Also when the connection is back, which the device itself may never have missed. */
  private readonly ticketNews = inject(WebsocketService).whenOutdated('tickets');

  /** Who is logged in, at once and with every change. */
  readonly players: Observable<string | undefined> = inject(UserInfoService)
    .getUSerInfoSubs()
    .pipe(
      map((player) => player?.uuid),
      distinctUntilChanged(),
    );
  /** True when another tab begins to wait for a result, false when it has got it. */
  readonly waitsElsewhere: Observable<boolean> = this.players.pipe(
    switchMap((player) => this.storage.changedElsewhere(pendingKey(player))),
    map(() => this.read(this.key) !== undefined),
  );

  private key = '';
  /** Of the order that was sent or asked for last. */
  private bet: string | undefined;
  /** In place of the storage, where the slip is not kept either. */
  private readonly unkept = new Map<string, Pending | undefined>();

  constructor() {
    this.players.subscribe((player) => (this.key = pendingKey(player)));
  }

  /** The slip holds another bet by now than the one that the last result is about. */
  isSlipNewer(): boolean {
    return this.slip.state.matches.length > 0 && this.openBet() !== this.bet;
  }

  /** Since the order of the last result the slip has changed, has gone, or is on its way again. */
  isOvertaken(): boolean {
    return this.openBet() !== this.bet || this.read(this.key) !== undefined;
  }

  /** An order may have become a ticket unheard. Of a player whose record is not here, nobody knows. */
  mayBePending(): boolean {
    if (this.key === pendingKey(undefined)) return this.authStateService.isAuthenticated();
    return this.read(this.key) !== undefined;
  }

  /**
   * While the result of an earlier order is unknown, that result is the answer. Ends without one when
   * another tab orders in the same instant.
   */
  place(order: TicketOrder): Observable<PlacementResult> {
    const bet = this.openBet();
    const send = () => this.pendingResult() ?? this.send(order, bet);
    return this.pendingResult() ?? inTurn(this.key, this.waitsElsewhere, send);
  }

  /** The result that was lost with a closed page or dialog, or that another tab waits for. */
  pendingResult(): Observable<PlacementResult> | undefined {
    const { orderId, changedTicket, bet = this.bet } = this.read(this.key) ?? {};
    this.bet = bet;
    if (orderId) {
      // A question that overtook another tab's order would cancel it.
      const result = noLongerOnItsWay(orderId, answerTimeMs).pipe(
        switchMap(() => this.resultOf(orderId)),
      );
      return this.keepPending({ orderId }, result);
    }
    if (!changedTicket) return undefined;
    return this.answerChange(changedTicket, true).pipe(
      map(({ ovixResponseStatus, message }) =>
        ovixResponseStatus === 'OK'
          ? { outcome: 'placed', ticketUuid: changedTicket, message }
          : { outcome: 'refused', reason: 'other', message },
      ),
    );
  }

  /** The player has accepted this changed ticket and not heard what became of it. */
  isChangePending(ticketUuid: string): boolean {
    return this.read(this.key)?.changedTicket === ticketUuid;
  }

  /**
   * An answer counts once, so sending it again is safe. The operator confirms a ticket that he has
   * sold without a session too: where he asks for one, there is no ticket.
   */
  answerChange(ticketUuid: string, accept: boolean): Observable<OvixResponse<AuthorizationAnswer>> {
    const path = `reviews/${encodeURIComponent(ticketUuid)}`;
    const reply = this.insist<OvixResponse<AuthorizationAnswer>>(path, { accept }).pipe(
      catchError((error: unknown) =>
        throwError(() => (isSessionOver(error) ? new NotLoggedIn() : error)),
      ),
    );
    return accept ? this.keepPending({ changedTicket: ticketUuid }, reply) : reply;
  }

  saveExpress(order: TicketOrder): Observable<OvixResponse<{ code: string }>> {
    return this.post('express', order);
  }

  private send(order: TicketOrder, bet: string): Observable<PlacementResult> {
    const orderId = newId();
    this.bet = bet;
    const request = this.post<PlacementResult>(`orders/${orderId}`, order);
    const result = markOnItsWay(orderId, request).pipe(
      // No error proves anything: when a connection is cut, browsers silently send the request
      // again, and it may be only that copy which was turned away.
      catchError((error: unknown) =>
        this.resultOf(orderId).pipe(
          tap(({ outcome }) => {
            if (outcome === 'refused' && isSessionOver(error)) throw new NotLoggedIn();
          }),
        ),
      ),
    );
    return this.keepPending({ orderId }, result);
  }

  /** It stays the same bet when its gift goes, by being spent or with a reload. */
  private openBet(): string {
    return betKey(toOrderedSlip(withOwnStake(this.slip.state)));
  }

  /** Never a second order: the money may have moved already. */
  private resultOf(orderId: string): Observable<PlacementResult> {
    return this.insist(`orders/${encodeURIComponent(orderId)}/result`, null);
  }

  /** Until the operator has spoken, also when the caller stops listening before. */
  private keepPending<T>(request: Pending, answer: Observable<T>): Observable<T> {
    const { key, bet } = this;
    const pending = { ...request, bet };
    this.write(key, pending);
    const end = () => {
      const isOwn = JSON.stringify(this.read(key)) === JSON.stringify(pending);
      if (isOwn) this.write(key, undefined);
    };
    // A session that ends before the result is known leaves the question to the next login.
    const error = (cause: unknown) => isSessionOver(cause) || end();
    return answer.pipe(tap({ next: end, error }));
  }

  private read(key: string): Pending | undefined {
    return this.slip.isKept ? (this.storage.read(key) ?? undefined) : this.unkept.get(key);
  }

  private write(key: string, pending: Pending | undefined): void {
    if (this.slip.isKept) this.storage.write(key, pending);
    else this.unkept.set(key, pending);
  }

  private insist<T>(path: string, body: object | null): Observable<T> {
    return this.post<T>(path, body).pipe(
      retry({
        delay: (error, failures) => race(unansweredPause(error, failures), this.ticketNews),
      }),
    );
  }

  private post<T>(path: string, body: object | null): Observable<T> {
    return this.http.post<T>(`${this.address}/${path}`, body).pipe(timeout(answerTimeMs));
  }
}

/** `crypto.randomUUID` is missing on addresses without https, as in a home network. */
function newId(): string {
  const bytes = [...crypto.getRandomValues(new Uint8Array(16))];
  const digits = bytes.map((byte) => byte.toString(16).padStart(2, '0')).join('');
  return digits.replace(/^(.{8})(.{4})(.{4})(.{4})/, '$1-$2-$3-$4-');
}
