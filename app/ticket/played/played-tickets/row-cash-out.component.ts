import { Component, computed, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { NumberFormatPipe } from '../../../platform/start-up/number-format.pipe';
import type { PlayedTicket } from '../../../platform/ticket/played-ticket';

/** Cash-out in a row: asks for the amount first, then offers it. */
@Component({
  selector: 'tq-row-cash-out',
  template: `
    @if (offered(); as ticket) {
      <button type="button" class="btn btn--gold" (click)="taken.emit(ticket)">
        <i class="cashout-icon" aria-hidden="true"></i>
        Cashout {{ ticket.proposedCashout | numberFormat }}
      </button>
    } @else if (isRefused()) {
      <button type="button" class="btn" disabled>
        {{ 'tickets.no_cash_out' | translate }}
      </button>
    } @else {
      <button type="button" class="btn btn--line" (click)="asked.emit()">
        <i class="cashout-icon" aria-hidden="true"></i>
        Cashout
      </button>
    }
  `,
  styleUrl: './row-cash-out.component.css',
  imports: [NumberFormatPipe, TranslatePipe],
})
export class RowCashOutComponent {
  readonly uuid = input.required<string>();
  /** The ticket whose amount has been fetched, this one or another. */
  readonly selected = input<PlayedTicket>();
  readonly asked = output();
  readonly taken = output<PlayedTicket>();

  private readonly fresh = computed(() => {
    const selected = this.selected();
    return selected?.uuid === this.uuid() && !selected.prepayment ? selected : undefined;
  });
  protected readonly offered = computed(() => {
    const ticket = this.fresh();
    return ticket?.prepaymentAllowed && ticket.proposedCashout ? ticket : undefined;
  });
  protected readonly isRefused = computed(() => Boolean(this.fresh()) && !this.offered());
}
