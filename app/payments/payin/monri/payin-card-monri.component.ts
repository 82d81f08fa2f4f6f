import { Component, inject, input, signal } from '@angular/core';
import { outputFromObservable, toObservable, toSignal } from '@angular/core/rxjs-interop';
import { firstValueFrom, from, map } from 'rxjs';
import { UserInfoService } from '../../../platform/account/user-info.service';
import { isOn, textOf } from '../../../platform/base/configuration/settings';
import { formatCcy } from '../../../platform/base/figures/format-ccy';
import { answeredInTime } from '../../../platform/base/requests/answered-in-time';
import type { PayInReply } from '../../../platform/payments/deposit-records';
import type { MonriAnswer, MonriParameters } from '../../../platform/payments/monri-records';
import { MonriService } from '../../../platform/payments/monri.service';
import { CardFault, CardSteps } from '../card/card-steps';
import type { FirstStepPaymentData } from '../card/first-step-form';
import { PaymentFirstStepComponent } from '../card/payment-first-step.component';
import { PaymentTransactionDetailsComponent } from '../card/payment-transaction-details.component';
import { toPayInReply } from './monri-result';
import { toParameters } from './payment-parameters';
import { PaymentSecondStepMonriComponent } from './payment-second-step-monri.component';

/** The player's bank may ask him questions before it pays. */
const patienceSeconds = 120;

/** Pays in by card with Monri, whose fields charge the card when the operator expects it. */
@Component({
  selector: 'tq-payin-card-monri',
  templateUrl: './payin-card-monri.component.html',
  imports: [
    PaymentFirstStepComponent,
    PaymentSecondStepMonriComponent,
    PaymentTransactionDetailsComponent,
  ],
})
export class PayinCardMonriComponent {
  private readonly monriService = inject(MonriService);

  protected readonly origin = 'monri';
  protected readonly steps = new CardSteps({
    origin: this.origin,
    declined: 'payment.transaction_unsuccessful',
    showRefusal: (text) => this.cardError.set(text),
  });

  readonly isRegistrationFinished = input(false);
  readonly amount = input<string>();
  readonly minAmount = input(0);
  readonly maxAmount = input(0);
  readonly amountHeld = outputFromObservable(toObservable(this.steps.heldAmount));
  readonly onHandlePayment = outputFromObservable(this.steps.emptied);

  protected readonly currency = formatCcy(textOf('B_VALUTA'));
  protected readonly cardError = signal('');
  protected readonly clientSecret = signal('');
  protected readonly parameters = signal<MonriParameters>({});
  private readonly player = toSignal(inject(UserInfoService).getUserInfoSubs());

  protected onSubmitAmount({ amount }: FirstStepPaymentData): Promise<void> {
    const wholeAmount = Math.trunc(Number(amount));
    return this.steps.openCardStep(wholeAmount.toFixed(2), () => this.openSession(wholeAmount));
  }

  /** `charge` makes the card fields pay. */
  protected onFinishPayment(charge: () => Promise<MonriAnswer>): Promise<void> {
    return this.steps.pay(() => ({
      method: 'monri',
      amount: Number(this.steps.amount()),
      send: (movement) =>
        this.monriService
          .expectPayment(this.clientSecret(), movement)
          .pipe(map((reply) => reply ?? (() => ({ result: this.readResult(charge()) })))),
    }));
  }

  private async openSession(wholeAmount: number): Promise<void> {
    const reply = await firstValueFrom(this.monriService.getClientSecret(wholeAmount));
    if (reply?.ovixResponseStatus !== 'OK' || !reply.data) throw new CardFault(reply?.message);
    const { clientSecret, ...data } = reply.data;
    const masked = isOn('monriComponentsUseMaskedDataForUser')
      ? textOf('monriComponentsUserInfoDataToken')
      : undefined;
    this.clientSecret.set(clientSecret);
    this.parameters.set(toParameters(data, masked, this.player()?.code));
    this.cardError.set('');
  }

  private async readResult(answer: Promise<MonriAnswer>): Promise<PayInReply> {
    const { error, result } = await firstValueFrom(answeredInTime(from(answer), patienceSeconds));
    if (!result) return { ovixResponseStatus: 'ERROR', message: error?.message ?? '' };
    if (result.status !== 'approved') {
      this.monriService.cancelTransaction(result.order_number, result);
    }
    return toPayInReply(result);
  }
}
