import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import {
  catchError,
  defaultIfEmpty,
  distinct,
  EMPTY,
  firstValueFrom,
  from,
  merge,
  Observable,
  of,
  ReplaySubject,
  Subject,
  switchMap,
  takeUntil,
} from 'rxjs';
import { DomainService } from '../base/configuration/domain.service';
import { WebsocketService } from '../base/feed/websocket.service';
import { answeredInTime } from '../base/requests/answered-in-time';
import { AuthStateService } from '../base/session/auth-state.service';
import { StateValue } from '../base/state/state-value';
import type { DepositMessage, UserNotification } from './notification-records';

/** Messages of the operator for the player. */
@Service()
export class NotificationService {
  private readonly http = inject(HttpClient);
  private readonly address = `${inject(DomainService).getAddress()}/account/notifications`;
  private readonly authStateService = inject(AuthStateService);
  private readonly websocketService = inject(WebsocketService);
  private readonly unread = new StateValue(0);
  private readonly counts = new Subject<unknown>();
  private readonly deposits = new Subject<DepositMessage>();
  private list: Promise<unknown> = Promise.resolve();
  /** Emits when the operator knows of all that the player has read. */
  private cleared: Observable<unknown> = of(null);

  constructor() {
    merge(this.counts, this.authStateService.ended)
      .pipe(switchMap(() => this.count()))
      .subscribe((unread) => this.unread.publish(unread));
  }

  /** From now on the service follows the operator's messages. */
  initNotifications(): void {
    merge(
      this.websocketService.whenOutdated('notification'),
      this.websocketService.messages('notifications-read'),
    ).subscribe(this.counts);
    this.websocketService
      .messages('deposit')
      .pipe(distinct(({ depositUuid }) => depositUuid))
      .subscribe(this.deposits);
  }

  /**
   * Called when the host of a betting-shop terminal has received a notification in place of this client.
   */
  passProcessedNotification(): void {
    this.counts.next(null);
  }

  getUnreadNotifications(): Observable<number> {
    return this.unread.changes;
  }

  recalculateUnreadNotification(): void {
    this.counts.next(null);
  }

  /** Newest first. */
  getAllNotifications(): Promise<UserNotification[]> {
    const list = firstValueFrom(answeredInTime(this.http.get<UserNotification[]>(this.address)));
    this.list = list;
    return list;
  }

  /** Resets the number only. Notifications that a screen already shows keep their marks. */
  clearNumberOfUnreadNotifications(): void {
    this.unread.publish(0);
    const cleared = new ReplaySubject<unknown>(1);
    this.cleared = cleared;
    from(this.list)
      .pipe(
        // The operator is told after the list has come, since from then on it has no marks.
        switchMap(() => this.http.post(`${this.address}/read`, null)),
        // When this fails, the next count brings the number back.
        catchError(() => of(null)),
        takeUntil(this.authStateService.ended),
        defaultIfEmpty(null),
      )
      .subscribe(cleared);
    // Replaces a count that is under way and would still hold the old number.
    this.counts.next(null);
  }

  /** Emits each finished card deposit once. */
  getDepositMessages(): Observable<DepositMessage> {
    return this.deposits.asObservable();
  }

  private count(): Observable<number> {
    return this.authStateService.isAuthenticated()
      ? this.cleared.pipe(
          switchMap(() => this.http.get<number>(`${this.address}/unread`)),
          catchError(() => EMPTY),
        )
      : of(0);
  }
}
