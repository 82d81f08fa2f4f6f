/*
 * Shows the amount and currency in a read-only field exactly as the parent passes them, without
 * parsing or rounding.
 */
import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

/** The amount that the card is charged, beside the fields for the card. */
@Component({
  selector: 'tq-charged-amount',
  template: `
    <label class="field-label" for="card-payment--amount">
      *&nbsp;{{ 'global.payInValue' | translate }}
    </label>
    <div class="field">
      <input id="card-payment--amount" class="money" readonly [value]="amount()" />
      <span class="ccy">{{ currency() }}</span>
    </div>
  `,
  styles: ':host { display: block; }',
  imports: [TranslatePipe],
})
export class ChargedAmountComponent {
  readonly amount = input.required<string>();
  /**
   * Without a binding the currency stays blank, whereas leaving out `amount` is an error.
   */
  readonly currency = input('');
}
