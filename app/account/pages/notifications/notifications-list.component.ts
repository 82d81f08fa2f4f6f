/*
 * Prepares the player's notifications as cards and opens the ticket that a card is about. The
 * cards are worked out anew whenever the input list changes. One signal holds the notification
 * whose ticket is open and blocks further openings.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject, input, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { UserNotification } from '../../../platform/account/notification-records';
import { UtilsService } from '../../../shared/platform-checks/utils.service';
import { TicketDialogService } from '../../../shared/player/ticket-dialog.service';
import { firstRows } from '../../../shared/scrolling/first-rows';
import { MoreRowsComponent } from '../../../shared/scrolling/more-rows.component';

const ROWS_PER_STEP = 20;
const ticketKinds = ['BET', 'PAYOUT'];

/** The player's notifications. Those about a ticket open it. */
@Component({
  selector: 'tq-notifications-list',
  templateUrl: './notifications-list.component.html',
  styleUrl: './notifications-list.component.css',
  imports: [MoreRowsComponent, NgTemplateOutlet, TranslatePipe],
})
export class NotificationsListComponent {
  private readonly utilsService = inject(UtilsService);
  private readonly ticketDialogService = inject(TicketDialogService);

  readonly notifications = input.required<UserNotification[]>();

  protected readonly ROWS_PER_STEP = ROWS_PER_STEP;
  protected readonly shown = firstRows(ROWS_PER_STEP);
  /**
   * Only the listed kinds get a ticket. For others, and when the data is missing, ticketUuid is
   * undefined.
   */
  protected readonly cards = computed(() =>
    this.notifications().map((notification) => ({
      notification,
      time: this.utilsService.getDateStr(notification.createdTime),
      ticketUuid: ticketKinds.includes(notification.notificationType)
        ? notification.data?.ticketUuid
        : undefined,
    })),
  );
  /** The notification whose ticket is loading or shown. Until it is closed, no other one opens. */
  protected readonly loading = signal<UserNotification | undefined>(undefined);

  protected async openTicketStatus(notification: UserNotification, uuid: string): Promise<void> {
    if (this.loading()) return;
    // Set before the first await, so a quick second tap already finds it and is ignored.
    this.loading.set(notification);
    try {
      const dialog = await this.ticketDialogService.open(uuid);
      // Without a dialog there is nothing to wait for, and the block ends at once.
      await dialog?.onDidDismiss();
    } finally {
      // Also after a failure; otherwise no ticket could be opened from this list any more.
      this.loading.set(undefined);
    }
  }
}
