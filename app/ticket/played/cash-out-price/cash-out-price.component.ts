import { booleanAttribute, Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { CurrencyFormatPipe } from '../../../platform/base/figures/currency-format.pipe';

/** The content of every button with which a player sells a ticket, so that it always names the amount. */
@Component({
  selector: 'tq-cash-out-price',
  template: `
    <i class="cashout-icon" aria-hidden="true"></i>
    <span class="word">{{ 'ticket.prepayout.take' | translate }}</span>
    @if (price() === undefined) {
      <span class="amount"><span class="spin"></span></span>
    } @else if (price()) {
      <span class="amount">&ngsp;{{ price()! | currencyFormat: withCurrency() }}</span>
    }
  `,
  styleUrl: './cash-out-price.component.css',
  imports: [CurrencyFormatPipe, TranslatePipe],
})
export class CashOutPriceComponent {
  /** Undefined while it is loading, 0 while the operator does not buy the ticket. */
  readonly price = input.required<number | undefined>();
  /** Lists name the currency above their amounts. */
  readonly withCurrency = input(false, { transform: booleanAttribute });
}
