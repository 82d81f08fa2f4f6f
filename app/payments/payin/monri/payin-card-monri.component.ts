import { Component, DestroyRef, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { TranslateService } from '@ngx-translate/core';
import { filter, finalize } from 'rxjs';
import { UserInfoService } from '../../../platform/account/user-info.service';
import { formatCcy } from '../../../platform/base/format-ccy';
import { GlobalConfig } from '../../../platform/base/global-config';
import type { OvixResponse } from '../../../platform/base/ovix-response';
import { ParameterStore } from '../../../platform/base/parameter-store';
import type { DepositRequest } from '../../../platform/payments/deposit-records';
import type {
  MonriParameters,
  MonriPayment,
  MonriResult,
} from '../../../platform/payments/monri-records';
import { MonriService } from '../../../platform/payments/monri.service';
import { AnalyticsService } from '../../../platform/start-up/analytics.service';
import { AppMetricaService } from '../../../shared/analytics/app-metrica.service';
import { DialogService } from '../../../shared/dialogs/dialog.service';
import { CardPaymentHelperService } from '../card/card-payment-helper.service';
import type { FirstStepPaymentData } from '../card/first-step-form';
import { PaymentFirstStepComponent } from '../card/payment-first-step.component';
import { PaymentTransactionDetailsComponent } from '../card/payment-transaction-details.component';
import { MonriPaymentsService } from './monri-payments.service';
import { toParameters } from './payment-parameters';
import { PaymentSecondStepMonriComponent } from './payment-second-step-monri.component';

interface PreparedPayment {
  clientSecret: string;
  transactionParams: MonriParameters;
  /** What is charged, with two decimals. */
  transactionAmount: string;
}

const readLimit = (parameter: string) => Number(ParameterStore.getParameterValue(parameter) || 0);

/** Pays in by card with Monri: the amount, the card, and how it has ended. */
@Component({
  selector: 'tq-payin-card-monri',
  templateUrl: './payin-card-monri.component.html',
  providers: [MonriPaymentsService],
  imports: [
    PaymentFirstStepComponent,
    PaymentSecondStepMonriComponent,
    PaymentTransactionDetailsComponent,
  ],
})
export class PayinCardMonriComponent {
  private readonly destroyRef = inject(DestroyRef);
  private readonly monriService = inject(MonriService);
  private readonly cardPaymentHelperService = inject(CardPaymentHelperService);
  private readonly analyticsService = inject(AnalyticsService);
  private readonly appMetricaService = inject(AppMetricaService);
  private readonly translateService = inject(TranslateService);
  private readonly dialogService = inject(DialogService);

  readonly isRegistrationFinished = input(false);
  readonly payinCardFirstStepAmount = input<string>();

  protected readonly origin = 'monri';
  protected readonly monriMinAmount = readLimit('OVIX_MIN_EMS_REQUEST_AMOUNT');
  protected readonly monriMaxAmount = readLimit('OVIX_MAX_EMS_REQUEST_AMOUNT');
  protected readonly currency = formatCcy(String(ParameterStore.getParameterValue('B_VALUTA')));
  private readonly player = toSignal(inject(UserInfoService).getUSerInfoSubs());

  protected readonly paymentStep = signal<'first' | 'second' | 'finished'>('first');
  protected readonly payment = signal<PreparedPayment | null>(null);
  protected readonly transactionDetails = signal<DepositRequest | null>(null);

  constructor() {
    // The filled card fields would look as if the player still had to pay.
    inject(MonriPaymentsService)
      .paidLate.pipe(
        filter((secret) => secret === this.payment()?.clientSecret),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.resetPage());
    this.publishLoading(false);
    this.destroyRef.onDestroy(() => this.publishLoading(false));
  }

  protected onSubmitAmount({ amount }: FirstStepPaymentData): void {
    const wholeAmount = Math.trunc(Number(amount));
    this.publishLoading(true);
    this.monriService
      .getClientSecret(wholeAmount)
      .pipe(
        finalize(() => this.publishLoading(false)),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe({
        next: (reply) => this.openCardStep(reply, wholeAmount),
        error: () => void this.tellFault(),
      });
  }

  protected onFinishPayment(result: MonriResult): void {
    const { amount, created_at, currency, order_number, status } = result;
    const isPaid = status === 'approved';
    const units = amount / 100;
    this.transactionDetails.set({
      amount: units.toFixed(2),
      currency,
      uuid: order_number,
      transId: order_number,
      replyDesc: status,
      requestDate: created_at,
      status,
    });
    if (isPaid) {
      this.analyticsService.handleSuccessfulPayinEvent(units, order_number, 'card');
      this.appMetricaService.triggerFirstTimeDeposit(units, order_number, 'card');
    } else {
      this.monriService.cancelTransaction(order_number, result);
    }
    this.paymentStep.set('finished');
    const text = isPaid ? 'payment.transaction_successful' : 'payment.transaction_unsuccessful';
    void this.presentAlert(this.text('profile.deposit'), this.text(text));
  }

  protected resetPage(): void {
    this.paymentStep.set('first');
    this.payment.set(null);
    this.transactionDetails.set(null);
  }

  private openCardStep(reply: OvixResponse<MonriPayment> | null, wholeAmount: number): void {
    if (reply?.ovixResponseStatus !== 'OK' || !reply.data) {
      void this.tellFault(reply?.message);
      return;
    }
    const { clientSecret, ...data } = reply.data;
    const {
      monriComponentsUseMaskedDataForUser: isMasked,
      monriComponentsUserInfoDataToken: masked,
    } = GlobalConfig.icParams;
    this.payment.set({
      clientSecret,
      transactionParams: toParameters(
        data,
        isMasked === 'true' ? masked : undefined,
        this.player()?.code,
      ),
      transactionAmount: wholeAmount.toFixed(2),
    });
    this.paymentStep.set('second');
  }

  private tellFault(message?: string): Promise<void> {
    return this.presentAlert(
      this.text('global.error'),
      message || this.text('l_help.contact.dialog_server_error'),
    );
  }

  private async presentAlert(header: string, message: string): Promise<void> {
    await this.dialogService.openAlert({ header, message, buttons: ['OK'] });
  }

  private publishLoading(isLoading: boolean): void {
    this.cardPaymentHelperService.publishLoading(this.origin, isLoading);
  }

  private text(key: string): string {
    return this.translateService.instant(key) as string;
  }
}
