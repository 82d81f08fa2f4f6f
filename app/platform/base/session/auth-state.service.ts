import { inject, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter, Observable, skip, Subject } from 'rxjs';
import { StateValue } from '../state/state-value';
import { browserStorage, isStillOpen, noteOpenBrowser } from '../storage/browser-storage';
import { PlatformStorage } from '../storage/platform-storage';
import { keysOfSession } from '../storage/stored-keys';
import type { SessionTokens } from './session-tokens';

export interface Session extends SessionTokens {
  /** A session that is not remembered ends with the browser. */
  remembered: boolean;
}

/** After this time without an answer a login has failed. */
export const loginAnswerMs = 20_000;

const storageKey = 'session';

/** The player's tokens. They are kept in memory, because templates read them on every redraw. */
@Service()
export class AuthStateService {
  private readonly storage = inject(PlatformStorage);
  private readonly session = new StateValue<Session | null>(this.restore());
  private readonly outside = new Subject<void>();

  /**
   * A session that came with the address. It may be that of a stranger, so it begins only when the person
   * in front of the screen agrees.
   */
  readonly offered = takeTokensFromAddress();
  /** Emits when a session begins or ends, before other services are told. */
  readonly changes: Observable<unknown> = this.session.changes.pipe(skip(1));
  readonly ended: Observable<unknown> = this.changes.pipe(filter((session) => session === null));
  /** Emits when the session has changed without a login or logout in this tab. */
  readonly changedOutside: Observable<void> = this.outside.asObservable();

  constructor() {
    // The cookie needs no check here: the tab that has stored the session proves that the browser is
    // open, and its cookie may arrive a moment later.
    this.storage
      .changedElsewhere(storageKey)
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.replace(this.stored()));
  }

  isAuthenticated(): boolean {
    return this.session.get() !== null;
  }

  /** Access token, "" when logged out. */
  getToken(): string {
    return this.session.get()?.token ?? '';
  }

  /** Token that identifies this login to outside pages; "" when logged out. */
  getUtkn(): string {
    return this.session.get()?.utkn ?? '';
  }

  /**
   * Takes over the tokens of the program around the client (its host), which has logged the player in.
   * `_rtkn` is not needed, because sessions renew themselves.
   */
  async saveToken(sessionId: string, utkn: string): Promise<void> {
    this.replace({ token: sessionId, utkn, remembered: false });
  }

  start(session: Session): void {
    // First ends the old session, so that all data of the first player is gone
    // before the second one comes.
    if (this.getToken()) this.session.publish(null);
    this.change(session);
  }

  end(): void {
    this.change(null);
  }

  /**
   * Ends the session when the server no longer knows its token. A late answer to an older
   * token changes nothing.
   */
  expire(token: string): void {
    if (!token || token !== this.getToken()) return;
    // Another tab may have begun the next session a moment ago.
    const stored = this.stored();
    this.replace(stored?.token === token ? null : stored);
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
  }

  private restore(): Session | null {
    const session = this.stored();
    if (!session || session.remembered || isStillOpen()) return session;
    // The browser was closed since, so this session has ended. Its token is removed, because others
    // may use the browser too.
    this.store(null);
    return null;
  }

  private stored(): Session | null {
    const session = this.storage.read(storageKey) as Session | null;
    return session?.token ? session : null;
  }

  private store(session: Session | null): void {
    if (session && !session.remembered) noteOpenBrowser();
    if (session) this.storage.write(storageKey, session);
    else keysOfSession.forEach((key) => browserStorage.removeItem(key));
  }
}

/**
 * Reads tokens that hand a session over in the address, and removes them before the
 * address is copied or logged.
 */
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
