import { Component, computed, effect, inject, input } from '@angular/core';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { toClockTime, toDayAndMonth } from '../../../platform/local-time';
import type { PlayedTicket } from '../../../platform/ticket/played-ticket';
import { DialogCloseComponent } from '../../../shared/dialogs/dialog-close/dialog-close.component';
import { nameDialog } from '../../../shared/dialogs/name-dialog';
import { liveTicketMatches } from './live-ticket-matches';
import { PlayedMatchComponent } from './played-match.component';
import { ticketKind } from './ticket-kind';
import { ticketSums } from './ticket-sums';

/** A placed ticket in full: its picks, what became of them, and its money. Always inside a dialog. */
@Component({
  selector: 'tq-played-ticket',
  templateUrl: './played-ticket.component.html',
  styleUrls: ['../ticket-status.css', './played-ticket.component.css'],
  imports: [DialogCloseComponent, PlayedMatchComponent, TranslatePipe],
})
export class PlayedTicketComponent {
  readonly ticket = input.required<PlayedTicket>();
  /** Inside a dialog that has a title of its own and asks for a decision about the ticket. */
  readonly isAuth = input(false);
  /** Found by its code: the player may not be its owner. */
  readonly ticketScanned = input(false);
  readonly isExpress = input(false);
  readonly page = input<string>();

  protected readonly liveMatches = liveTicketMatches(this.ticket);
  protected readonly kind = computed(() => ticketKind(this.ticket().ticketStatusSystem));
  /** Where all must be right, a caption such as "4/4" would say nothing. */
  protected readonly isSystem = computed(() => this.kind() === 'ticket.history-ticket.system');
  protected readonly placed = computed(() => {
    const { creationDate } = this.ticket();
    const year = String(new Date(creationDate).getFullYear()).slice(-2);
    return { day: `${toDayAndMonth(creationDate)}/${year}`, time: toClockTime(creationDate) };
  });
  protected readonly sums = computed(() => ticketSums(this.ticket(), this.isAuth()));
  protected readonly isCashedOut = computed(
    () => this.ticket().prepayment && !this.ticketScanned() && !this.isExpress(),
  );

  constructor() {
    const dialog = inject(IonModalToken);
    const translateService = inject(TranslateService);
    effect(() => {
      if (!this.isAuth()) nameDialog(dialog, translateService.instant(this.kind()) as string);
    });
  }
}
