import { inject, Service } from '@angular/core';
import { filter, Observable } from 'rxjs';
import { WebsocketService } from '../base/feed/websocket.service';
import { AuthStateService } from '../base/session/auth-state.service';
import { StateValue } from '../base/state/state-value';
import type { SocketRecords } from '../socket-records';
import type { BalanceState, FreeBetAccount } from './balance-records';

/** The balances that every screen shows. */
@Service()
export class BalanceService {
  private readonly cash = new StateValue<BalanceState | null>(null);
  private readonly freebet = new StateValue<FreeBetAccount | null>(null);
  /** The newest state of the cash account, from an answer or a message. */
  private newest: BalanceState | undefined;

  constructor() {
    inject(WebsocketService)
      .messages<SocketRecords['balance']>('balance')
      .pipe(filter(({ account }) => account === 'cash'))
      .subscribe((push) => {
        if (this.newer(push).lscn === push.lscn) this.updateInternetBalance(push);
      });
    // Also resets the balances when a session begins, because after the last logout they
    // are 0 and not unknown.
    inject(AuthStateService).changes.subscribe(() => {
      this.newest = undefined;
      this.cash.publish(null);
      this.freebet.publish(null);
    });
  }

  /** Null until the balance has been read. */
  getInternetBalanceSubject(): Observable<BalanceState | null> {
    return this.cash.changes;
  }

  /** Null until the account has been read, and for players who have none. */
  getFreebetBalanceSubject(): Observable<FreeBetAccount | null> {
    return this.freebet.changes;
  }

  /** A failed read arrives as null. The balance then stays as it is, and so does a reserved amount that is missing. */
  updateInternetBalance(record: BalanceState | null): void {
    if (!record) return;
    const { balance, reserved = this.cash.get()?.reserved, lscn } = record;
    this.cash.publish({ balance, reserved, lscn });
  }

  /** A failed read arrives as null. The account then stays as it is. */
  updateFreebetBalance(account: FreeBetAccount | null): void {
    if (account) this.freebet.publish(account);
  }

  /**
   * Returns the given state of the cash account, or the known one when that is newer, because answers and
   * messages can arrive in the wrong order.
   */
  newer({ balance, reserved, lscn }: BalanceState): BalanceState {
    if (this.newest && Number(this.newest.lscn) > Number(lscn)) return this.newest;
    return (this.newest = { balance, reserved, lscn });
  }
}
