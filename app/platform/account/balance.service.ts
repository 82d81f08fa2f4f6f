import { inject, Service } from '@angular/core';
import { filter, Observable } from 'rxjs';
import { WebsocketService } from '../base/feed/websocket.service';
import { AuthStateService } from '../base/session/auth-state.service';
import { StateValue } from '../base/state/state-value';
import type { SocketRecords } from '../socket-records';
import type { Account, BalancePush, BalanceState } from './balance-records';

/** The balances that every screen shows. */
@Service()
export class BalanceService {
  private readonly published = {
    cash: new StateValue<BalanceState | null>(null),
    freebet: new StateValue<BalanceState | null>(null),
  };
  /** The newest state of each account, from an answer or a message. */
  private newest: Partial<Record<Account, BalanceState>> = {};

  private readonly pushes = inject(WebsocketService).messages<SocketRecords['balance']>('balance');

  /** Emits when the balance of the free-bet account has changed. */
  readonly freebetMoved: Observable<unknown> = this.pushes.pipe(
    filter(({ account }) => account === 'freebet'),
  );

  constructor() {
    this.pushes.subscribe((push) => this.receive(push));
    // Also resets the balances when a session begins, because after the last logout they
    // are 0 and not unknown.
    inject(AuthStateService).changes.subscribe(() => {
      this.newest = {};
      for (const state of Object.values(this.published)) state.publish(null);
    });
  }

  /** Null until the balance has been read. */
  getInternetBalanceSubject(): Observable<BalanceState | null> {
    return this.published.cash.changes;
  }

  getFreebetBalanceSubject(): Observable<BalanceState | null> {
    return this.published.freebet.changes;
  }

  updateInternetBalance(record: BalanceState | null): void {
    this.publish('cash', record);
  }

  updateFreebetBalance(record: BalanceState | null): void {
    this.publish('freebet', record);
  }

  /**
   * Returns the given state, or the known one when that is newer, because answers and messages can
   * arrive in the wrong order.
   */
  newer(account: Account, { balance, reserved, lscn }: BalanceState): BalanceState {
    const known = this.newest[account];
    if (known && Number(known.lscn) > Number(lscn)) return known;
    return (this.newest[account] = { balance, reserved, lscn });
  }

  private receive({ account, ...state }: BalancePush): void {
    const newer = this.newer(account, state);
    if (newer.lscn === state.lscn) this.publish(account, newer);
  }

  /** A failed read arrives as null. The balance then stays as it is. */
  private publish(account: Account, record: BalanceState | null): void {
    if (!record) return;
    const { balance, reserved, lscn } = record;
    this.published[account].publish({ balance, reserved, lscn });
  }
}
