import { HttpBackend, HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import {
  BehaviorSubject,
  filter,
  map,
  Observable,
  skip,
  Subject,
  Subscription,
  take,
  timeout,
} from 'rxjs';
import { DomainService } from './domain.service';
import { PlatformStorage } from './platform-storage';
import { StateValue } from './state-value';
import type { SessionTokens } from './session-tokens';

export interface Session extends SessionTokens {
  /** A session that is not remembered ends with the browser. */
  remembered: boolean;
}

/** After this time without an answer a login has failed. */
export const loginAnswerMs = 20_000;

const storageKey = 'session';
/** Cookie without an end: browsers drop it when they close, and all tabs share it. */
const browserIsOpen = 'browser-open=1';

/** The player's tokens, answered from memory on every redraw. */
@Service()
export class AuthStateService {
  private readonly storage = inject(PlatformStorage);
  private readonly domainService = inject(DomainService);
  // Without interceptors: they hold every other request back until the exchange is over.
  private readonly http = new HttpClient(inject(HttpBackend));
  private readonly handedOver = takeTokensFromAddress();
  private readonly session = new StateValue<Session | null>(this.restore() ?? this.takeOver());
  private readonly exchanging = new BehaviorSubject(false);
  private exchange = Subscription.EMPTY;
  private readonly outside = new Subject<void>();
  private readonly failedExchange = new Subject<void>();

  /** A session that the address brought while one was running. Only its player may let it in. */
  readonly offered = this.handedOver?.token === this.getToken() ? null : this.handedOver;
  /** Emits when a session begins or ends, before anything else hears of it. */
  readonly changes: Observable<unknown> = this.session.changes.pipe(skip(1));
  readonly ended: Observable<unknown> = this.changes.pipe(filter((session) => session === null));
  /** Emits when the session changed without a login or logout here. */
  readonly changedOutside: Observable<void> = this.outside.asObservable();
  /** Emits when an external token did not log the player in. */
  readonly exchangeFailed: Observable<void> = this.failedExchange.asObservable();

  constructor() {
    // A tab that stores a session is open itself. Its cookie may be seen here a moment later.
    this.storage.changedElsewhere(storageKey).subscribe(() => this.replace(this.stored()));
  }

  isAuthenticated(): boolean {
    return this.session.get() !== null;
  }

  /** Access token, "" when logged out. */
  getToken(): string {
    return this.session.get()?.token ?? '';
  }

  /** Names this login towards outside pages, "" when logged out. */
  getUtkn(): string {
    return this.session.get()?.utkn ?? '';
  }

  /** The access token as soon as it is certain: at once, or after an exchange under way. */
  certainToken(): Observable<string> {
    return this.exchanging.pipe(
      filter((exchanging) => !exchanging),
      take(1),
      map(() => this.getToken()),
    );
  }

  /** Takes the tokens of a host that has logged the player in; sessions here renew themselves. */
  async saveToken(sessionId: string, _rtkn: string, utkn: string, _extkn: ''): Promise<void> {
    this.replace({ token: sessionId, utkn, remembered: false });
  }

  /** Logs the player in with the external token of an activated account. */
  setExtkn(extkn: string): void {
    this.end();
    this.exchanging.next(true);
    this.session.publish({ token: '', utkn: '', remembered: false });
    this.exchange = this.redeem(extkn).subscribe({
      next: (tokens) => this.replace({ ...tokens, remembered: false }),
      error: () => {
        this.replace(null);
        this.failedExchange.next();
      },
    });
  }

  /** Opens the session of an external token, and leaves the running one alone. */
  redeem(extkn: string): Observable<SessionTokens> {
    return (
      this.http
        .post<SessionTokens>(`${this.domainService.getAddress()}/account/exchange`, { extkn })
        // Every other request may be waiting for this one.
        .pipe(timeout(loginAnswerMs))
    );
  }

  start(session: Session): void {
    // One player after another: what belongs to the first must not stay for the second.
    if (this.getToken()) this.session.publish(null);
    this.change(session);
  }

  end(): void {
    this.change(null);
  }

  /** The server no longer knows this token. Late answers to an older one change nothing. */
  expire(token: string): void {
    if (token && token === this.getToken()) this.replace(null);
  }

  private replace(session: Session | null): void {
    if (session?.token === this.session.get()?.token) return;
    if (session) this.start(session);
    else this.end();
    this.outside.next();
  }

  private change(session: Session | null): void {
    this.store(session);
    this.session.publish(session);
    this.exchange.unsubscribe();
    this.exchanging.next(false);
  }

  private takeOver(): Session | null {
    if (!this.handedOver) return null;
    const session = { ...this.handedOver, remembered: false };
    this.store(session);
    return session;
  }

  private restore(): Session | null {
    const session = this.stored();
    if (!session || session.remembered || document.cookie.includes(browserIsOpen)) return session;
    // What is dead must not lie about in a browser that others use too.
    this.storage.write(storageKey, null);
    return null;
  }

  private stored(): Session | null {
    const session = this.storage.read(storageKey) as Session | null;
    return session?.token ? session : null;
  }

  private store(session: Session | null): void {
    if (session && !session.remembered) document.cookie = `${browserIsOpen}; path=/; SameSite=Lax`;
    this.storage.write(storageKey, session);
  }
}

/** Tokens in the address hand a session over. They leave it before it is copied or logged. */
function takeTokensFromAddress(): SessionTokens | null {
  const address = new URL(location.href);
  const token = address.searchParams.get('token');
  const utkn = address.searchParams.get('utkn');
  if (!token || !utkn) return null;
  address.searchParams.delete('token');
  address.searchParams.delete('utkn');
  history.replaceState(history.state, '', address);
  return { token, utkn };
}
