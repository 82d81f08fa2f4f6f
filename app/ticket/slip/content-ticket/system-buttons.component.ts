import { Component, inject, input } from '@angular/core';
import { ParameterStore } from '../../../platform/start-up/parameter-store';
import { FIXED, type BetSlipMatch } from '../../../platform/ticket/bet-slip';
import { TicketService } from '../../../platform/ticket/ticket.service';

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
  protected readonly maxNumPossibleSystems = Number(
    ParameterStore.getIcParameterValue('maxNumPossibleSystems'),
  );

  protected moveTo(system: string | number): void {
    const { systemId, code } = this.match();
    this.ticketService.moveMatch(system, systemId, code);
  }
}
