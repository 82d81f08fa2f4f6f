/*
 * Fetches one ticket by its uuid and shows it in a dialog. The ticket is read first, and the
 * dialog with its component is asked for only once the ticket is there. An empty reply or a failed
 * read leads to a toast instead, and open() then resolves to undefined rather than rejecting.
 */
import { inject, Injector, Service } from '@angular/core';
import { Router } from '@angular/router';
import { TranslateService } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { answeredInTime } from '../../platform/base/requests/answered-in-time';
import type { PlayedTicket } from '../../platform/ticket/played-ticket';
import { UserPlayedTicketsService } from '../../platform/ticket/user-played-tickets.service';
import { pageOfPress } from '../dialogs/belong-to-page';
import { DialogService } from '../dialogs/dialog.service';
import { PlayerDialogsToken } from './player-dialogs';

const toastMs = 4000;

/** Shows the player one of his tickets, from a list, a notification or a link. */
@Service()
export class TicketDialogService {
  private readonly userPlayedTicketsService = inject(UserPlayedTicketsService);
  private readonly router = inject(Router);
  private readonly dialogService = inject(DialogService);
  private readonly translateService = inject(TranslateService);
  private readonly injector = inject(Injector);

  /** Without the ticket there is no dialog, and the player is told why. */
  async open(uuid: string): Promise<HTMLIonModalElement | undefined> {
    // Taken before the first await, because the player may move to another page while the ticket
    // is on its way. Without a page the dialog opens as unasked.
    const page = pageOfPress(this.router);
    const ticket = await this.fetch(uuid);
    if (!ticket) return undefined;
    return this.dialogService.openDialog({
      page,
      isUnasked: !page,
      component: this.injector.get(PlayerDialogsToken).playedTicket(),
      componentProps: { ticket, isExpress: false },
      cssClass: [
        'custom-modal',
        'custom-modal_full-height-ticket--popup',
        'custom-modal_full-height',
      ],
    });
  }

  /** Undefined when the ticket does not come. The player has been told why. */
  async fetch(uuid: string): Promise<PlayedTicket | undefined> {
    try {
      // firstValueFrom also rejects when the stream completes without a value, so that case ends
      // in the catch like a failed request. An empty reply does arrive and gets the other message.
      const reply = await firstValueFrom(
        answeredInTime(this.userPlayedTicketsService.getTicketByUuid(uuid)),
      );
      if (!reply) this.tell('ticket.not_among_yours');
      return reply?.ITicket;
    } catch {
      this.tell('ticket.no_answer');
      return undefined;
    }
  }

  private tell(key: string): void {
    const message = this.translateService.instant(key) as string;
    void this.dialogService.openToast({ message, duration: toastMs });
  }
}
