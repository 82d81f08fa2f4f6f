import { Component, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { DepositRequest } from '../../../platform/payments/deposit-records';
import { PaymentByCardDetailsComponent } from './payment-by-card-details.component';

/** The end of a card payment, with a button that leads on. */
@Component({
  selector: 'tq-payment-transaction-details',
  template: `
    @if (transactionData(); as transaction) {
      <tq-payment-by-card-details
        [depositRequest]="transaction"
        [paymentStatusSuccess]="transactionSuccess()"
      />
      <button
        type="button"
        class="btn btn--main btn--big btn--wide"
        (click)="onCloseTransactionDetails.emit()"
      >
        {{ 'global.close' | translate }}
      </button>
    }
  `,
  styles: '.btn { margin-top: 16px; }',
  imports: [PaymentByCardDetailsComponent, TranslatePipe],
})
export class PaymentTransactionDetailsComponent {
  readonly transactionData = input<DepositRequest | null>();
  readonly transactionSuccess = input(false);
  readonly onCloseTransactionDetails = output();
}
