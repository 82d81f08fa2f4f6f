import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { catchError, EMPTY, firstValueFrom, merge, Observable, of, Subject, switchMap } from 'rxjs';
import { DomainService } from '../start-up/domain.service';
import { StateValue } from '../state-value';
import { AuthStateService } from './auth-state.service';
import type { DepositMessage, UserNotification } from './notification-records';

/** Messages of the operator for the player. */
@Service()
export class NotificationService {
  private readonly http = inject(HttpClient);
  private readonly address = `${inject(DomainService).getAddress()}/account/notifications`;
  private readonly authStateService = inject(AuthStateService);
  private readonly unread = new StateValue(0);
  private readonly counts = new Subject<void>();
  private readonly deposits = new Subject<DepositMessage>();

  constructor() {
    merge(this.counts, this.authStateService.ended)
      .pipe(switchMap(() => this.count()))
      .subscribe((unread) => this.unread.publish(unread));
  }

  getUnreadNotifications(): Observable<number> {
    return this.unread.changes;
  }

  recalculateUnreadNotification(): void {
    this.counts.next();
  }

  /** Newest first. */
  getAllNotifications(): Promise<UserNotification[]> {
    return firstValueFrom(this.http.get<UserNotification[]>(this.address));
  }

  /** The flags of notifications that a screen already shows stay as they are. */
  clearNumberOfUnreadNotifications(): void {
    this.unread.publish(0);
    // Unanswered, the number comes back with the next count.
    this.http.post(`${this.address}/read`, null).subscribe({ error: () => undefined });
  }

  /** Finished card deposits, each once. */
  getDepositMessages(): Observable<DepositMessage> {
    return this.deposits.asObservable();
  }

  private count(): Observable<number> {
    return this.authStateService.isAuthenticated()
      ? this.http.get<number>(`${this.address}/unread`).pipe(catchError(() => EMPTY))
      : of(0);
  }
}
