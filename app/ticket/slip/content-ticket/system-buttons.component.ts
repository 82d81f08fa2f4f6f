import { Component, inject, input } from '@angular/core';
import { FIXED, type BetSlipMatch } from '../../../platform/ticket/bet-slip';
import { TicketService } from '../../../platform/ticket/ticket.service';
import { readSystemLimit } from '../../../platform/ticket/ticket-rules';

/** Chooses the group that a match belongs to in system play. */
@Component({
  selector: 'tq-system-buttons',
  templateUrl: './system-buttons.component.html',
  styleUrls: ['./choice-buttons.css', './system-buttons.component.css'],
  host: { role: 'group', '[attr.aria-label]': "match().home + ' - ' + match().away" },
})
export class SystemButtonsComponent {
  protected readonly ticketService = inject(TicketService);

  readonly match = input.required<BetSlipMatch>();

  protected readonly fixed = FIXED;
  protected readonly systemLimit = readSystemLimit();
}
