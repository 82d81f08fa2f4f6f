import { Component, computed, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { NumberFormatPipe } from '../../../platform/base/number-format.pipe';
import type { PlayedTicket } from '../../../platform/ticket/played-ticket';

/**
 * Cash-out in a row of the list. The first tap asks for the amount, the second accepts it. It is the same
 * button, so that it keeps the focus.
 */
@Component({
  selector: 'tq-row-cash-out',
  templateUrl: './row-cash-out.component.html',
  styleUrl: './row-cash-out.component.css',
  imports: [NumberFormatPipe, TranslatePipe],
  host: { '[class.answered]': 'offered() || isRefused()' },
})
export class RowCashOutComponent {
  readonly uuid = input.required<string>();
  /** The ticket whose amount has been loaded. It may be that of another row. */
  readonly selected = input<PlayedTicket>();
  /** The amount is loading. */
  readonly isAsking = input(false);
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

  protected goOn(): void {
    const offered = this.offered();
    if (offered) this.taken.emit(offered);
    else if (!this.isRefused() && !this.isAsking()) this.asked.emit();
  }
}
