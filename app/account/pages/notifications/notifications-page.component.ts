import { Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { defer, Subject, switchMap } from 'rxjs';
import { NotificationService } from '../../../platform/account/notification.service';
import { LoadState } from '../../../shared/load-state';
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
  protected readonly notifications = toSignal(
    this.loads.pipe(
      switchMap(() =>
        this.loading.watch(defer(() => this.notificationService.getAllNotifications())),
      ),
    ),
  );

  constructor() {
    const ticketUuid = inject(ActivatedRoute).snapshot.paramMap.get('ticketUuid');
    if (ticketUuid) void inject(TicketDialogService).open(ticketUuid);
  }

  /** The page stays alive in the stack, and more notifications may have come meanwhile. */
  ionViewWillEnter(): void {
    this.load();
  }

  protected load(): void {
    this.loads.next();
    this.notificationService.clearNumberOfUnreadNotifications();
  }
}
