import { Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { CurrencyFormatPipe } from '../../../platform/base/figures/currency-format.pipe';
import { ReadFirstDirective } from '../../../shared/taps/read-first.directive';
import { payoutMethods } from '../payout-methods';
import type { WithdrawalFlow } from '../withdrawal-flow';

/** The player's open withdrawal, which stands in place of every form on the payout page. */
@Component({
  selector: 'tq-reservation-card',
  templateUrl: './reservation-card.component.html',
  styleUrl: './reservation-card.component.css',
  imports: [CurrencyFormatPipe, ReadFirstDirective, TranslatePipe],
})
export class ReservationCardComponent {
  readonly flow = input.required<WithdrawalFlow>();

  protected readonly way = computed(() => {
    const way = this.flow().way();
    return way && payoutMethods.find(({ origin }) => origin === way)?.title;
  });
}
