import { inject, Service } from '@angular/core';
import {
  debounceTime,
  filter,
  merge,
  share,
  Subject,
  switchMap,
  take,
  takeUntil,
  timer,
} from 'rxjs';
import { WebsocketService } from '../base/feed/websocket.service';
import { BalanceService } from './balance.service';
import { UserService } from './user.service';

/** The player does not wait longer for his balance when the connection does not stand by then. */
const patienceMs = 1000;

/**
 * Reads both balances for all screens when a new connection stands. Nobody would hear of money that moves after
 * an earlier read and before the first message.
 */
@Service()
export class BalanceReadsService {
  private readonly userService = inject(UserService);
  private readonly balanceService = inject(BalanceService);
  private readonly connections = new Subject<void>();

  constructor() {
    const websocketService = inject(WebsocketService);
    const connected = websocketService.whenConnected().pipe(share());
    const late = this.connections.pipe(
      switchMap(() => timer(patienceMs).pipe(takeUntil(connected))),
    );
    const reloads = websocketService.getReloadSubject().pipe(filter((kind) => !kind));
    merge(connected, late, reloads)
      // After a lost connection, the new one and the reload are told together.
      .pipe(debounceTime(0))
      .subscribe(() => this.read());
  }

  /** Call it when a connection is about to be opened. */
  expectConnection(): void {
    this.connections.next();
  }

  private read(): void {
    this.userService.refreshBalance();
    this.userService
      .getUserFreeBetAccountInfo()
      .pipe(take(1))
      .subscribe((account) => this.balanceService.updateFreebetBalance(account));
  }
}
