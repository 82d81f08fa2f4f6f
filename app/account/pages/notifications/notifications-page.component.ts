import { Component, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { catchError, filter, first, fromEvent, startWith, switchMap, takeUntil } from 'rxjs';
import type { UserNotification } from '../../../platform/account/notification-records';
import { NotificationService } from '../../../platform/account/notification.service';
import { WebsocketService } from '../../../platform/base/feed/websocket.service';
import { AuthStateService } from '../../../platform/base/session/auth-state.service';
import { ignoreFailure } from '../../../shared/load-state';
import { Loaded } from '../../../shared/loaded';
import { NotLoadedComponent } from '../../../shared/not-loaded/not-loaded.component';
import { AccountPageComponent } from '../../../shared/page-base/account-page.component';
import { TicketDialogService } from '../../../shared/player/ticket-dialog.service';
import { NotificationsListComponent } from './notifications-list.component';

/** The operator's messages for the player. With a ticket in its address, the page opens this ticket. */
@Component({
  selector: 'tq-notifications-page',
  template: `
    <tq-account-page
      [pageTitle]="'pio-account-notifications' | translate"
      icon="icon-bell"
      phoneIcon="icon-bell"
    >
      @if (list.get(); as notifications) {
        <tq-notifications-list [notifications]="notifications" />
        @if (notifications.length === 0) {
          <div class="empty">
            <i class="icon-bell" aria-hidden="true"></i>
            <p>{{ 'notifications.none' | translate }}</p>
          </div>
        }
      } @else if (list.hasFailed()) {
        <tq-not-loaded text="notifications.not_loaded" (tryAgain)="load()" />
      } @else {
        <div class="spin spin--list"></div>
      }
    </tq-account-page>
  `,
  imports: [AccountPageComponent, NotificationsListComponent, NotLoadedComponent, TranslatePipe],
})
export class NotificationsPageComponent {
  private readonly authStateService = inject(AuthStateService);
  private readonly notificationService = inject(NotificationService);

  protected readonly list = new Loaded(() =>
    this.notificationService.getAllNotifications(),
  ).perSession();
  private isShown = false;

  constructor() {
    this.followNews();
    const ticketUuid = inject(ActivatedRoute).snapshot.paramMap.get('ticketUuid');
    if (ticketUuid) void inject(TicketDialogService).open(ticketUuid);
  }

  /** The page stays alive in the stack, and more notifications may have come meanwhile. */
  ionViewWillEnter(): void {
    this.isShown = true;
    this.load();
  }

  ionViewWillLeave(): void {
    this.isShown = false;
  }

  protected load(): void {
    this.list.load();
    this.notificationService.clearNumberOfUnreadNotifications();
  }

  private followNews(): void {
    inject(WebsocketService)
      .whenOutdated('notification')
      .pipe(
        // Only what the player can see counts as read.
        switchMap(() =>
          fromEvent(document, 'visibilitychange').pipe(
            startWith(null),
            first(() => !document.hidden),
          ),
        ),
        filter(() => this.isShown),
        switchMap(() =>
          this.list.request.pipe(
            catchError(ignoreFailure),
            // Another player may take over the open page before the answer comes.
            takeUntil(this.authStateService.changes),
          ),
        ),
        // After a lost connection there may be nothing new. Those on the screen then keep their marks.
        filter((newest) => !isSameList(newest, this.list.get())),
        takeUntilDestroyed(),
      )
      .subscribe((newest) => {
        this.list.set(keepMarks(newest, this.list.get()));
        this.notificationService.clearNumberOfUnreadNotifications();
      });
  }
}

/** Those that have been read since are still the same. */
function isSameList(some: UserNotification[], others: UserNotification[] = []): boolean {
  return some.length === others.length && some[0]?.createdTime === others[0]?.createdTime;
}

/**
 * What was unread when the page showed it first stays marked until the player leaves the page. The operator
 * may have taken the newest ones as read together with those before them.
 */
function keepMarks(newest: UserNotification[], shown?: UserNotification[]): UserNotification[] {
  if (!shown) return newest;
  const read = new Set(shown.filter(({ read }) => read).map(({ createdTime }) => createdTime));
  return newest.map((notification) => ({
    ...notification,
    read: read.has(notification.createdTime),
  }));
}
