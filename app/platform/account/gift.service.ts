import { HttpClient } from '@angular/common/http';
import { computed, inject, Service, signal } from '@angular/core';
import {
  BehaviorSubject,
  catchError,
  EMPTY,
  finalize,
  map,
  merge,
  Observable,
  of,
  Subject,
  switchMap,
  tap,
} from 'rxjs';
import { DomainService } from '../base/configuration/domain.service';
import { WebsocketService } from '../base/feed/websocket.service';
import { pageAddress } from '../base/outside/outside-address';
import { answeredInTime } from '../base/requests/answered-in-time';
import type { OvixResponse } from '../base/requests/ovix-response';
import { retryUntilAnswered } from '../base/requests/retry-pause';
import { AuthStateService } from '../base/session/auth-state.service';
import { PlatformStorage } from '../base/storage/platform-storage';
import type { GiftActivation } from './account-requests';
import type { Gift, GiftsReply, GiftState } from './gift-records';

const none: GiftsReply = { state: { count: 0, active: false }, promotions: [] };
const shownKey = 'shown-promotions';

/** The operator has refused. The message is his text for the player. */
export class GiftRefusal extends Error {}

/** Screens keep this one object and read its fields at every redraw. */
class LiveGiftState implements GiftState {
  private readonly state = signal(none.state);

  get count(): number {
    return this.state().count;
  }
  get active(): boolean {
    return this.state().active;
  }
  get isKnown(): boolean {
    return this.state() !== none.state;
  }

  replace(state: GiftState): void {
    this.state.set(state);
  }
}

@Service()
export class GiftService {
  private readonly http = inject(HttpClient);
  private readonly address = `${inject(DomainService).getAddress()}/account/gifts`;
  private readonly authStateService = inject(AuthStateService);
  private readonly storage = inject(PlatformStorage);

  private readonly state = new LiveGiftState();
  private readonly unreadGifts = new BehaviorSubject<GiftState>(this.state);
  private readonly promotions = new Subject<Gift>();
  private readonly loads = new Subject<void>();
  private readonly lists = new Subject<Gift[]>();

  readonly giftsState: GiftState = this.state;
  /** The operator has not told yet whether the player has gifts. */
  readonly isAwaited = computed(
    () => this.authStateService.isAuthenticated() && !this.state.isKnown,
  );

  constructor() {
    merge(this.loads, inject(WebsocketService).whenOutdated('gifts'), this.authStateService.ended)
      .pipe(switchMap(() => this.load()))
      .subscribe(({ state, promotions }) => {
        this.publish(state);
        this.tellNew(promotions);
      });
  }

  initGifts(): void {
    this.loads.next();
  }

  getUnreadGifts(): Observable<GiftState> {
    return this.unreadGifts.asObservable();
  }

  /** Emits each promotional gift once after a login, even when the page is loaded again. */
  getGiftsPromoAsObservable(): Observable<Gift> {
    return this.promotions.asObservable();
  }

  /** In the order in which they are shown. */
  getUserGifts(): Observable<Gift[] | null> {
    return answeredInTime(this.http.get<Gift[] | null>(this.address)).pipe(
      tap((gifts) => this.lists.next(gifts ?? [])),
    );
  }

  activateUserGift(uuid: string): Observable<OvixResponse> {
    return this.activateUserGiftWithBonus(uuid);
  }

  activateUserGiftWithBonus(uuid: string, bonusId?: string | number): Observable<OvixResponse> {
    return this.ask(`${uuid}/activation`, {
      bonusId: bonusId?.toString(),
    } satisfies GiftActivation);
  }

  /** Starts the free spins of an activated gift. */
  useGift(uuid: string): Observable<OvixResponse> {
    return this.ask(`${uuid}/use`, {});
  }

  /** Address of the page to which a gift leads, with the player and the gift in its query. */
  getReformSolutionsTargetUrl(
    targetUrl: string,
    username: string,
    giftUuid: string,
    userUuid: string,
    userCode: string,
  ): string {
    const address = pageAddress(targetUrl);
    if (!address) return '';
    const query = { username, giftUuid, userUuid, userCode };
    for (const [name, value] of Object.entries(query)) address.searchParams.set(name, value);
    return address.href;
  }

  /** Called when the player opens the gifts. */
  onCloseFAB(): void {
    if (!this.state.active) return;
    this.publish({ count: this.state.count, active: false });
    // When this fails, the mark returns with the next load.
    this.http.post(`${this.address}/seen`, null).subscribe({ error: () => undefined });
  }

  /**
   * Fails with a `GiftRefusal` when the operator refuses. The gifts are read again in any case: without
   * an answer, the operator may still have done it.
   */
  private ask(step: string, body: object): Observable<OvixResponse> {
    return answeredInTime(this.http.post<OvixResponse>(`${this.address}/${step}`, body)).pipe(
      map((reply) => {
        if (reply.ovixResponseStatus !== 'OK') throw new GiftRefusal(reply.message);
        return reply;
      }),
      finalize(() => this.loads.next()),
    );
  }

  private load(): Observable<GiftsReply> {
    return this.authStateService.isAuthenticated()
      ? this.http.get<GiftsReply>(`${this.address}/summary`).pipe(
          // The list of gifts follows this answer. After a short cut, no message would ask for it again.
          retryUntilAnswered(),
          catchError(() => EMPTY),
        )
      : of(none);
  }

  private publish(state: GiftState): void {
    this.state.replace(state);
    this.unreadGifts.next(this.state);
  }

  private tellNew(promotions: Gift[]): void {
    const login = this.authStateService.getUtkn();
    const stored = this.storage.read(shownKey) as { login: string; uuids: string[] } | null;
    const shown = stored?.login === login ? stored.uuids : [];
    const fresh = promotions.filter(({ uuid }) => !shown.includes(uuid));
    if (fresh.length === 0) return;
    this.storage.write(shownKey, { login, uuids: [...shown, ...fresh.map(({ uuid }) => uuid)] });
    for (const gift of fresh) this.promotions.next(gift);
  }
}
