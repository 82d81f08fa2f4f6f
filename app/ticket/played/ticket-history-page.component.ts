import { Component, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { AccountPageComponent } from '../../shared/page-base/account-page.component';
import {
  LoadTickets,
  UserPlayedTicketsComponent,
} from './played-tickets/user-played-tickets.component';

/** All tickets of the player, by period and state. */
@Component({
  selector: 'tq-ticket-history-page',
  templateUrl: './ticket-history-page.component.html',
  imports: [AccountPageComponent, TranslatePipe, UserPlayedTicketsComponent],
})
export class TicketHistoryPageComponent {
  protected readonly loadTickets = signal<LoadTickets | null>(null);

  /** The page stays alive in the stack. When the player comes back, the list is loaded again. */
  ionViewWillEnter(): void {
    this.loadTickets.set({ load: true });
  }

  ionViewWillLeave(): void {
    this.loadTickets.set(null);
  }
}
