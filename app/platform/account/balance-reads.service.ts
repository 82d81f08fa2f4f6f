import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import {
  catchError,
  debounceTime,
  EMPTY,
  filter,
  merge,
  Observable,
  share,
  Subject,
  switchMap,
  takeUntil,
  timer,
} from 'rxjs';
import { DomainService } from '../base/configuration/domain.service';
import { WebsocketService } from '../base/feed/websocket.service';
import { retryUntilAnswered } from '../base/requests/retry-pause';
import { AuthStateService } from '../base/session/auth-state.service';
import type { AccountBalance, FreeBetAccount } from './balance-records';
import { BalanceService } from './balance.service';

/** The player does not wait longer for his balance when the connection does not stand by then. */
const patienceMs = 1000;
/** A balance that was read this recently is not read again when the player looks at it. */
const freshMs = 5000;

/**
 * Reads both balances for all screens. It waits for a new connection, because nobody would hear of money that
 * moves after an earlier read and before the first message.
 */
@Service()
export class BalanceReadsService {
  private readonly http = inject(HttpClient);
  private readonly address = `${inject(DomainService).getAddress()}/account`;
  private readonly authStateService = inject(AuthStateService);
  private readonly connections = new Subject<void>();
  private readonly reads = new Subject<void>();
  /** A read that is still to come is as good as a new one. */
  private freshUntil = Infinity;

  constructor() {
    const balanceService = inject(BalanceService);
    const websocketService = inject(WebsocketService);
    this.authStateService.changes.subscribe(() => (this.freshUntil = Infinity));
    const connected = websocketService.whenConnected().pipe(share());
    const late = this.connections.pipe(
      switchMap(() => timer(patienceMs).pipe(takeUntil(connected))),
    );
    const reloads = websocketService.getReloadSubject().pipe(filter((kind) => !kind));
    merge(connected, late, reloads)
      // After a lost connection, the new one and the reload are told together.
      .pipe(debounceTime(0))
      .subscribe(() => this.read());
    // The message has the new balance, but not which part of it is blocked.
    const freebetMoves = websocketService
      .messages('balance')
      .pipe(filter(({ account }) => account === 'freebet'));
    this.answers<AccountBalance>(this.reads, 'balance').subscribe((account) =>
      balanceService.updateInternetBalance(account),
    );
    this.answers<FreeBetAccount | null>(merge(this.reads, freebetMoves), 'free-bet').subscribe(
      (account) => balanceService.updateFreebetBalance(account),
    );
  }

  /** Call it when a connection is about to be opened. */
  expectConnection(): void {
    this.connections.next();
  }

  /** Call it when the player looks at his money: stakes that count for a bonus change its progress without a message. */
  renew(): void {
    if (Date.now() > this.freshUntil) this.read();
  }

  read(): void {
    this.freshUntil = Date.now() + freshMs;
    this.reads.next();
  }

  /** Asks until there is an answer, because an old amount would stand until the next movement. */
  private answers<T>(reads: Observable<unknown>, path: string): Observable<T> {
    return reads.pipe(
      switchMap(() =>
        this.authStateService.isAuthenticated()
          ? this.http.get<T>(`${this.address}/${path}`).pipe(
              retryUntilAnswered(),
              takeUntil(this.authStateService.ended),
              // The operator has refused.
              catchError(() => EMPTY),
            )
          : EMPTY,
      ),
    );
  }
}
