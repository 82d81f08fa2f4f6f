import { Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { CurrencyFormatPipe } from '../../../platform/base/currency-format.pipe';
import type { WithdrawalOrigin } from '../../../platform/payments/withdrawal-records';
import type { WithdrawalFlow } from '../withdrawal-flow';

/** Keys of the names that the ways have on their tiles. */
const ways: Record<WithdrawalOrigin, string> = {
  PAYOUT_BANK_ACCOUNT: 'bank.payments.account',
  PAYOUT_BETTING_SHOP: 'bank.payments.location',
  PAYOUT_ATM: 'bank.payments.atm',
};

/** The player's open withdrawal, which stands in place of every form on the payout page. */
@Component({
  selector: 'tq-reservation-card',
  templateUrl: './reservation-card.component.html',
  styleUrl: './reservation-card.component.css',
  imports: [CurrencyFormatPipe, TranslatePipe],
})
export class ReservationCardComponent {
  readonly flow = input.required<WithdrawalFlow>();

  protected readonly way = computed(() => {
    const way = this.flow().way();
    return way && ways[way];
  });
}
