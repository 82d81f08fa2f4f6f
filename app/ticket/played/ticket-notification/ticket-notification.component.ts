import { Component, inject, input, linkedSignal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { catchError, EMPTY, switchMap } from 'rxjs';
import { AuthStateService } from '../../../platform/base/auth-state.service';
import { UserService } from '../../../platform/account/user.service';
import type { PlayedTicket } from '../../../platform/ticket/played-ticket';
import { UserPlayedTicketsService } from '../../../platform/ticket/user-played-tickets.service';
import { PlayedTicketComponent } from '../played-ticket/played-ticket.component';

/** One of the player's tickets in a dialog. It is updated when there are new results. */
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
  private readonly userService = inject(UserService);

  readonly ticket = input<PlayedTicket>();
  readonly isExpress = input(false);
  readonly isTicketStatus = input(false);

  protected readonly current = linkedSignal(this.ticket);

  constructor() {
    const dialog = inject(IonModalToken);
    // Closes when the session ends, because the next user of this device must not see the ticket.
    inject(AuthStateService)
      .ended.pipe(takeUntilDestroyed())
      .subscribe(() => void dialog.dismiss());
    inject(UserPlayedTicketsService)
      .getReloadPlayedTicketsObservable()
      .pipe(
        switchMap(() => {
          const uuid = this.current()?.uuid;
          // When loading fails, the ticket stays as it is.
          return uuid
            ? this.userService.getTicketByUuid(uuid).pipe(catchError(() => EMPTY))
            : EMPTY;
        }),
        takeUntilDestroyed(),
      )
      .subscribe((reply) => {
        if (reply) this.current.set(reply.ITicket);
      });
  }
}
