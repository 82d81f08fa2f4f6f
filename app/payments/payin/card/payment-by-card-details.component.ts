import { Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { catchError, of } from 'rxjs';
import { UserService } from '../../../platform/account/user.service';
import { textOf } from '../../../platform/base/configuration/settings';
import { formatCcy } from '../../../platform/base/figures/format-ccy';
import type { DepositRequest } from '../../../platform/payments/deposit-records';

interface Block {
  /** Key of the text. */
  title: string;
  facts: { label: string; value?: string }[];
}

/** Shows how a card payment has ended, and all that the player may need for a question about it. */
@Component({
  selector: 'tq-payment-by-card-details',
  templateUrl: './payment-by-card-details.component.html',
  styleUrl: './payment-by-card-details.component.css',
  imports: [TranslatePipe],
})
export class PaymentByCardDetailsComponent {
  readonly depositRequest = input<DepositRequest | null>();
  readonly paymentStatusSuccess = input(false);

  private readonly player = toSignal(
    inject(UserService)
      .getUserDetailsForm()
      // Without the player's data, the result stands there without his name.
      .pipe(catchError(() => of(null))),
  );
  protected readonly blocks = computed(() => this.toBlocks(this.depositRequest()));

  private toBlocks(deposit: DepositRequest | null | undefined): Block[] {
    if (!deposit) return [];
    const player = this.player();
    return [
      {
        title: 'payment.order_data',
        facts: [
          { label: 'payment.orderID', value: deposit.uuid },
          { label: 'global.amount', value: formatAmount(deposit.amount) },
          ...given('registration.dialog.currency', this.getCurrency(deposit.currency)),
          { label: 'payment.date', value: deposit.requestDate },
        ],
      },
      {
        title: 'payment.transaction_data',
        facts: [
          ...given('payment.transactionId', deposit.transId),
          ...given('ems_mail_card', deposit.paymentDisplay),
          ...given('payment.Response', deposit.replyDesc),
          ...given('payment.ProcReturnCode', deposit.replyCode),
          ...given('payment.transaction_authorization_code', deposit.transactionAuthorizationCode),
        ],
      },
      {
        title: 'payment.customer_data',
        facts: [
          { label: 'l_help.contact.name', value: player?.firstname },
          { label: 'l_help.contact.lastname', value: player?.lastname },
          ...given('nx_header.login_username', player?.nickname),
        ],
      },
      {
        title: 'payment.merchant_data',
        facts: [
          { label: 'payment.merchant', value: textOf('merchant_name') },
          { label: 'PIB', value: textOf('merchant_pib') },
          { label: 'global.address', value: textOf('merchant_address').replaceAll(';', '\n') },
        ],
      },
    ];
  }

  /** A plain text is already what the player should read. */
  private getCurrency(currency: DepositRequest['currency']): string | undefined {
    return typeof currency === 'object' ? formatCcy(currency.ccy) : currency;
  }
}

/** A text is already what the player should read. */
const formatAmount = (amount: DepositRequest['amount']): string | undefined =>
  typeof amount === 'number' ? amount.toFixed(2) : amount;

/** The fact, if there is a value for it. */
const given = (label: string, value: string | undefined): Block['facts'] =>
  value ? [{ label, value }] : [];
