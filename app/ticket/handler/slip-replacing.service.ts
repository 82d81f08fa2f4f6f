import { inject, Service } from '@angular/core';
import type { PlayedTicket } from '../../platform/ticket/played-ticket';
import { TicketService } from '../../platform/ticket/ticket.service';
import { DialogService } from '../../shared/dialogs/dialog.service';
import { playerText } from '../../shared/player-text';

/** Empties the slip or fills it from a ticket. The player is asked before he loses picks. */
@Service()
export class SlipReplacingService {
  private readonly ticketService = inject(TicketService);
  private readonly dialogService = inject(DialogService);
  private readonly text = playerText();

  async clearSlip(): Promise<void> {
    if (await this.ask('ticket.delete_confirmation', 'ticket.delete'))
      this.ticketService.newTicket();
  }

  /** Returns false when the slip stays as it is. */
  async fillSlip(ticket: PlayedTicket): Promise<boolean> {
    const isAgreed =
      !this.ticketService.wouldLosePicks(ticket) ||
      (await this.ask('ticket.replace_confirmation', 'ticket.replace'));
    return isAgreed && this.ticketService.copyTicketFromITicket(ticket);
  }

  private async ask(question: string, answer: string): Promise<boolean> {
    let isAgreed = false;
    const dialog = await this.dialogService.openDialog({
      component: import('./ticket-notification-modal/ticket-notification-modal.component').then(
        (file) => file.TicketNotificationModalComponent,
      ),
      componentProps: {
        message: this.text(question),
        buttons: [
          { text: this.text(answer), handler: () => (isAgreed = true) },
          { text: this.text('global.back'), handler: () => undefined },
        ],
      },
      cssClass: 'popup-modal custom-modal_ticket',
    });
    await dialog.onDidDismiss();
    return isAgreed;
  }
}
