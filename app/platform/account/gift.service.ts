import { HttpClient } from '@angular/common/http';
import { inject, Service, signal } from '@angular/core';
import {
  BehaviorSubject,
  catchError,
  EMPTY,
  merge,
  Observable,
  of,
  Subject,
  switchMap,
} from 'rxjs';
import { DomainService } from '../base/domain.service';
import { PlatformStorage } from '../base/platform-storage';
import { WebsocketService } from '../base/websocket.service';
import { AuthStateService } from '../base/auth-state.service';
import type { Gift, GiftsReply, GiftState } from './gift-records';

const none: GiftsReply = { state: { count: 0, active: false }, promotions: [] };
const shownKey = 'shown-promotions';

/** Screens keep this one object and read its fields at every redraw. */
class LiveGiftState implements GiftState {
  private readonly state = signal(none.state);

  get count(): number {
    return this.state().count;
  }
  get active(): boolean {
    return this.state().active;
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

  readonly giftsState: GiftState = this.state;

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

  /** Called when the player opens the gifts. */
  onCloseFAB(): void {
    if (!this.state.active) return;
    this.publish({ count: this.state.count, active: false });
    // When this fails, the mark returns with the next load.
    this.http.post(`${this.address}/seen`, null).subscribe({ error: () => undefined });
  }

  private load(): Observable<GiftsReply> {
    return this.authStateService.isAuthenticated()
      ? this.http.get<GiftsReply>(`${this.address}/summary`).pipe(catchError(() => EMPTY))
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
