import { inject, Service } from '@angular/core';
import { filter, Observable } from 'rxjs';
import { WebsocketService } from '../base/feed/websocket.service';
import { AuthStateService } from '../base/session/auth-state.service';
import { StateValue } from '../base/state/state-value';
import type { BalanceState, FreeBetAccount } from './balance-records';

/** The balances that every screen shows. */
@Service()
export class BalanceService {
  private readonly cash = new StateValue<BalanceState | null>(null);
  private readonly freebet = new StateValue<FreeBetAccount | null | undefined>(undefined);

  constructor() {
    inject(WebsocketService)
      .messages('balance')
      .pipe(filter(({ account }) => account === 'cash'))
      .subscribe((push) => this.updateInternetBalance(push));
    inject(AuthStateService).changes.subscribe(() => {
      this.cash.publish(null);
      this.freebet.publish(undefined);
    });
  }

  /** Null until the balance has been read. */
  getInternetBalanceSubject(): Observable<BalanceState | null> {
    return this.cash.changes;
  }

  /** Undefined until the account has been read, null for players who have none. */
  getFreebetBalanceSubject(): Observable<FreeBetAccount | null | undefined> {
    return this.freebet.changes;
  }

  /** A reserved amount that is missing stays as it is. */
  updateInternetBalance(record: BalanceState): void {
    const { balance, reserved = this.cash.get()?.reserved, lscn } = this.newer(record);
    this.cash.publish({ balance, reserved, lscn });
  }

  updateFreebetBalance(account: FreeBetAccount | null): void {
    this.freebet.publish(account);
  }

  /**
   * Returns the given state of the cash account, or the known one when that is newer, because answers and
   * messages can arrive in the wrong order.
   */
  newer(state: BalanceState): BalanceState {
    const known = this.cash.get();
    return known && Number(known.lscn) > Number(state.lscn) ? known : state;
  }
}
