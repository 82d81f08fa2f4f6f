import { inject, Service } from '@angular/core';
import { debounceTime, filter, merge, share, Subject, switchMap, takeUntil, timer } from 'rxjs';
import { WebsocketService } from '../base/feed/websocket.service';
import { operatorIsBack } from '../base/requests/retry-pause';
import { AuthStateService } from '../base/session/auth-state.service';
import type { SocketRecords } from '../socket-records';
import { UserService } from './user.service';

/** The player does not wait longer for his balance when the connection does not stand by then. */
const patienceMs = 1000;
/** A balance that was read this recently is not read again when the player looks at it. */
const freshMs = 5000;

/**
 * Reads both balances for all screens when a new connection stands. Nobody would hear of money that moves after
 * an earlier read and before the first message.
 */
@Service()
export class BalanceReadsService {
  private readonly userService = inject(UserService);
  private readonly connections = new Subject<void>();
  /** A read that is still to come is as good as a new one. */
  private freshUntil = Infinity;

  constructor() {
    inject(AuthStateService).changes.subscribe(() => (this.freshUntil = Infinity));
    const websocketService = inject(WebsocketService);
    const connected = websocketService.whenConnected().pipe(share());
    const late = this.connections.pipe(
      switchMap(() => timer(patienceMs).pipe(takeUntil(connected))),
    );
    const reloads = websocketService.getReloadSubject().pipe(filter((kind) => !kind));
    merge(connected, late, reloads, operatorIsBack)
      // After a lost connection, these are told together.
      .pipe(debounceTime(0))
      .subscribe(() => this.read());
    // The message has the new balance, but not which part of it is blocked.
    websocketService
      .messages<SocketRecords['balance']>('balance')
      .pipe(filter(({ account }) => account === 'freebet'))
      .subscribe(() => this.userService.refreshFreebetBalance());
  }

  /** Call it when a connection is about to be opened. */
  expectConnection(): void {
    this.connections.next();
  }

  /**
   * Call it when the player looks at his money. Stakes that count for a bonus change its progress without a
   * message.
   */
  renew(): void {
    if (Date.now() > this.freshUntil) this.read();
  }

  private read(): void {
    this.freshUntil = Date.now() + freshMs;
    this.userService.refreshBalance();
    this.userService.refreshFreebetBalance();
  }
}
