import { inject, Service } from '@angular/core';
import { Observable } from 'rxjs';
import { PlatformStorage } from '../start-up/platform-storage';
import { StateValue } from '../state-value';

export interface Session {
  token: string;
  utkn: string;
  /** A session that is not remembered ends with the browser window. */
  remembered: boolean;
}

const storageKey = 'session';

/** The player's tokens, answered from memory on every redraw. */
@Service()
export class AuthStateService {
  private readonly storage = inject(PlatformStorage);
  private readonly session = new StateValue<Session | null>(null);
  private readonly sessionRestored = new StateValue(false);

  readonly restored: Observable<boolean> = this.sessionRestored.changes;

  constructor() {
    this.session.publish(this.storage.read(storageKey) as Session | null);
    this.sessionRestored.publish(true);
  }

  isAuthenticated(): boolean {
    return this.session.get() !== null;
  }

  /** Access token, "" when logged out. */
  getToken(): string {
    return this.session.get()?.token ?? '';
  }

  /** User token, "" when logged out. */
  getUtkn(): string {
    return this.session.get()?.utkn ?? '';
  }

  start(session: Session): void {
    this.storage.write(storageKey, session);
    this.session.publish(session);
  }

  end(): void {
    this.storage.write(storageKey, null);
    this.session.publish(null);
  }
}
