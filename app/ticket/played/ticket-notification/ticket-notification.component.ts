/*
 * Shows one played ticket and keeps it fresh for as long as the dialog is open. The ticket passed
 * in is drawn at once, then what `followTicket` emits for its `uuid` replaces it in `current`,
 * which is what the template reads. While there is no ticket, the spinner is shown.
 */
import { Component, inject, input, linkedSignal } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { EMPTY, switchMap } from 'rxjs';
import { AuthStateService } from '../../../platform/base/session/auth-state.service';
import type { PlayedTicket } from '../../../platform/ticket/played-ticket';
import { UserPlayedTicketsService } from '../../../platform/ticket/user-played-tickets.service';
import { PlayedTicketComponent } from '../played-ticket/played-ticket.component';

/** A dialog with one of the player's tickets, which always shows the current results and price. */
@Component({
  selector: 'tq-ticket-notification',
  template: `
    @if (current(); as ticket) {
      <tq-played-ticket
        [ticket]="ticket"
        [ticketScanned]="isTicketStatus()"
        [isExpress]="isExpress()"
      />
    } @else {
      <p class="empty"><span class="spin"></span></p>
    }
  `,
  styles: ':host { display: block; height: 100%; }',
  imports: [PlayedTicketComponent],
})
export class TicketNotificationComponent {
  private readonly userPlayedTicketsService = inject(UserPlayedTicketsService);

  readonly ticket = input<PlayedTicket>();
  readonly isExpress = input(false);
  readonly isTicketStatus = input(false);

  /**
   * Writable, yet tied to the input: followed updates overwrite it, and a new input ticket resets
   * it, so an update of the previous ticket does not linger.
   */
  protected readonly current = linkedSignal(this.ticket);

  constructor() {
    const dialog = inject(IonModalToken);
    // Closes when the session ends, because the next user of this device must not see the ticket.
    inject(AuthStateService)
      .ended.pipe(takeUntilDestroyed())
      .subscribe(() => void dialog.dismiss());
    // `switchMap` stops following the old ticket when another is passed in. With no ticket,
    // `EMPTY` emits nothing and the spinner stays.
    toObservable(this.ticket)
      .pipe(
        switchMap((ticket) =>
          ticket ? this.userPlayedTicketsService.followTicket(ticket.uuid) : EMPTY,
        ),
        takeUntilDestroyed(),
      )
      .subscribe((ticket) => this.current.set(ticket));
  }
}
