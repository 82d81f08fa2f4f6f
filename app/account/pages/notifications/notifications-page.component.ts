import { Component, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { catchError, defer, filter, fromEvent, merge, Subject, switchMap } from 'rxjs';
import type { UserNotification } from '../../../platform/account/notification-records';
import { NotificationService } from '../../../platform/account/notification.service';
import { WebsocketService } from '../../../platform/base/feed/websocket.service';
import { ignoreFailure, LoadState } from '../../../shared/load-state';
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
      @if (notifications(); as notifications) {
        <tq-notifications-list [notifications]="notifications" />
        @if (notifications.length === 0) {
          <div class="empty">
            <i class="icon-bell" aria-hidden="true"></i>
            <p>{{ 'notifications.none' | translate }}</p>
          </div>
        }
      } @else if (loading.hasFailed()) {
        <tq-not-loaded text="notifications.not_loaded" (tryAgain)="load()" />
      } @else {
        <div class="spin spin--list"></div>
      }
    </tq-account-page>
  `,
  imports: [AccountPageComponent, NotificationsListComponent, NotLoadedComponent, TranslatePipe],
})
export class NotificationsPageComponent {
  private readonly notificationService = inject(NotificationService);

  private readonly loads = new Subject<void>();
  protected readonly loading = new LoadState();
  protected readonly notifications = signal<UserNotification[] | undefined>(undefined);
  private readonly list = defer(() => this.notificationService.getAllNotifications());
  private isShown = false;

  constructor() {
    this.loads
      .pipe(
        switchMap(() => this.loading.watch(this.list)),
        takeUntilDestroyed(),
      )
      .subscribe((notifications) => this.notifications.set(notifications));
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
    this.loads.next();
    this.notificationService.clearNumberOfUnreadNotifications();
  }

  private followNews(): void {
    merge(
      inject(WebsocketService).whenOutdated('notification'),
      fromEvent(document, 'visibilitychange'),
    )
      .pipe(
        // Only what the player can see counts as read.
        filter(() => this.isShown && !document.hidden),
        switchMap(() => this.list.pipe(catchError(ignoreFailure))),
        // The operator also tells when they have been read. Those on the screen then keep their marks.
        filter(([newest]) => newest?.createdTime !== this.notifications()?.[0]?.createdTime),
        takeUntilDestroyed(),
      )
      .subscribe((notifications) => {
        this.notifications.set(notifications);
        this.notificationService.clearNumberOfUnreadNotifications();
      });
  }
}
