import { NgTemplateOutlet } from '@angular/common';
import {
  Component,
  DestroyRef,
  effect,
  inject,
  input,
  signal,
  TemplateRef,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Platform } from '@ionic/angular/platform';
import { TranslateService } from '@ngx-translate/core';
import {
  catchError,
  defaultIfEmpty,
  EMPTY,
  filter,
  firstValueFrom,
  fromEvent,
  Observable,
  takeUntil,
} from 'rxjs';
import { answeredInTime } from '../../../platform/base/answered-in-time';
import { AuthStateService } from '../../../platform/base/auth-state.service';
import { GlobalConfig } from '../../../platform/base/global-config';
import { ParameterStore } from '../../../platform/base/parameter-store';
import { ViewTypeService } from '../../../platform/base/view-type.service';
import type { DepositRequest } from '../../../platform/payments/deposit-records';
import type { PayInOutcome } from '../../../platform/payments/pay-ins.service';
import { PaytenHelperService } from '../../../platform/payments/payten-helper.service';
import type {
  AppPlatform,
  PaytenSession,
  PaytenSessionReply,
} from '../../../platform/payments/payten-records';
import { PaytenService } from '../../../platform/payments/payten.service';
import { AnalyticsService } from '../../../platform/start-up/analytics.service';
import { AppMetricaService } from '../../../shared/analytics/app-metrica.service';
import { DialogService } from '../../../shared/dialogs/dialog.service';
import { UtilsService } from '../../../shared/platform-checks/utils.service';
import { PaymentNoticesService } from '../../notices/payment-notices.service';
import { CardPaymentHelperService } from '../card/card-payment-helper.service';
import type { FirstStepPaymentData } from '../card/first-step-form';
import { PaymentFirstStepComponent } from '../card/payment-first-step.component';
import { PaymentSecondStepFormComponent } from '../card/payment-second-step-form.component';
import { CardFormData, PaymentSecondStepComponent } from '../card/payment-second-step.component';
import { PaymentTransactionDetailsComponent } from '../card/payment-transaction-details.component';
import { CvvQuestionService } from './cvv-question.service';
import { PaytenWindowService } from './payten-window.service';
import { TemplateDialogComponent } from './template-dialog.component';

/** Ends a payment with a text for the player. Without one he reads that the operator has a problem. */
class PaymentFault extends Error {}

const encryptionFaults: Record<string, string> = {
  PAN_INVALID: 'payment.pan_invalid',
  CVV_INVALID: 'payment.cvv_invalid',
  EXPIRY_INVALID: 'payment.expiry_date_invalid',
  CARD_HOLDER_NAME_INVALID: 'payment.card_holder_name_invalid',
};

const isOn = (parameter: string) => String(ParameterStore.getParameterValue(parameter)) === 'true';
const readLimit = (parameter: string) => Number(ParameterStore.getParameterValue(parameter) ?? 0);

/** Pays in by card with Payten: a new card in two steps, a saved one at once. */
@Component({
  selector: 'tq-payin-card-payten',
  templateUrl: './payin-card-payten.component.html',
  imports: [
    NgTemplateOutlet,
    PaymentFirstStepComponent,
    PaymentSecondStepComponent,
    PaymentSecondStepFormComponent,
    PaymentTransactionDetailsComponent,
  ],
})
export class PayinCardPaytenComponent {
  private readonly destroyRef = inject(DestroyRef);
  private readonly paytenService = inject(PaytenService);
  private readonly paytenHelperService = inject(PaytenHelperService);
  private readonly paytenWindowService = inject(PaytenWindowService);
  private readonly cvvQuestionService = inject(CvvQuestionService);
  private readonly cardPaymentHelperService = inject(CardPaymentHelperService);
  private readonly paymentNoticesService = inject(PaymentNoticesService);
  private readonly authStateService = inject(AuthStateService);
  private readonly analyticsService = inject(AnalyticsService);
  private readonly appMetricaService = inject(AppMetricaService);
  private readonly translateService = inject(TranslateService);
  private readonly dialogService = inject(DialogService);
  private readonly utilsService = inject(UtilsService);
  private readonly viewTypeService = inject(ViewTypeService);

  readonly isRegistrationFinished = input(false);
  readonly payinCardFirstStepAmount = input<string>();

  protected readonly origin = 'payten';
  protected readonly paytenMinAmount = readLimit('OVIX_PAYTEN_MIN_DEPOSIT_AMOUNT');
  protected readonly paytenMaxAmount = readLimit('OVIX_PAYTEN_MAX_DEPOSIT_AMOUNT');
  protected readonly cardSavingEnabled = isOn('OVIX_PAYTEN_ENABLE_CARD_SAVING');
  private readonly cvvRequiredWithSavedCard = isOn('OVIX_PAYTEN_SAVED_CARD_CVV_REQUIRED');
  protected readonly cardBrands = GlobalConfig.icParams['paytenCardBrandsForDisplayInPayin'];
  protected readonly currency = GlobalConfig.ccyForDisplay ?? '';

  protected readonly paymentStep = signal<'first' | 'second' | 'finished'>('first');
  protected readonly transactionAmount = signal('');
  protected readonly session = signal<PaytenSession | undefined>(undefined);
  protected readonly savedCards = signal<string[]>([]);
  protected readonly transactionData = signal<DepositRequest | undefined>(undefined);

  private readonly secondStep = viewChild.required<TemplateRef<unknown>>('secondStep');
  private readonly cardPageForm = viewChild.required(PaymentSecondStepFormComponent);
  private dialog: Promise<HTMLIonModalElement> | undefined;
  /** The browser's back button may show the page as it was when the player left it for the card page. */
  private readonly isBack = fromEvent<PageTransitionEvent>(window, 'pageshow').pipe(
    filter(({ persisted }) => persisted),
  );

  constructor() {
    this.publishLoading(false);
    this.cardPaymentHelperService.publishDisableButton(this.origin, false);
    this.updateSavedCards();
    inject(Platform)
      .resume.pipe(takeUntilDestroyed())
      .subscribe(() => this.updateSavedCards());
    effect(() => this.showDialog(this.paymentStep() === 'second' && !this.isPhone()));
    this.destroyRef.onDestroy(() => {
      this.showDialog(false);
      this.publishLoading(false);
    });
  }

  protected isPhone(): boolean {
    return this.viewTypeService.isViewTypeMobile();
  }

  protected getUrlFor3DAuth(): string {
    const address = GlobalConfig.icParams['paytenUrlFor3DAuth'] ?? '';
    return address + (this.session()?.sessionToken ?? '');
  }

  protected async onSubmitAmount(data: FirstStepPaymentData): Promise<void> {
    this.transactionAmount.set(data.amount);
    if (data.cardKey === 'new') return this.whileLoading(() => this.payinWithNewCard(data));
    if (!this.cvvRequiredWithSavedCard) {
      return this.whileLoading(() => this.payinWithSavedCard(data));
    }
    this.cardPaymentHelperService.publishDisableButton(this.origin, true);
    const cvv = await this.cvvQuestionService.ask(data.cardKey);
    this.cardPaymentHelperService.publishDisableButton(this.origin, false);
    // The question may outlive the page.
    if (cvv && !this.destroyRef.destroyed) {
      await this.whileLoading(() => this.payinWithSavedCard(data, cvv));
    }
  }

  protected onFinishPayment(card: CardFormData): Promise<void> {
    return this.whileLoading(async () => {
      const session = this.session()!;
      const digits = this.paytenHelperService.clearCardNumberFormat(card.pan);
      const { OvixResponse: answer } = await this.ask(
        this.paytenHelperService.shouldDo3D(session.sessionToken, digits),
      );
      if (answer?.ovixResponseStatus !== 'OK' || answer.data === null) {
        throw new PaymentFault(answer?.message);
      }
      const encryptedData = await this.encryptData(card);
      if (answer.data === 'true') return this.do3d(session, encryptedData);
      const brand = this.paytenHelperService.detectBrand(digits);
      const payment = { ...session, encryptedData, brand };
      await this.finishPayment(this.paytenService.payinDeposit(this.transactionAmount(), payment));
    });
  }

  protected removeSavedCard(card: string): void {
    this.paytenService.removeSavedCard(card).subscribe({
      next: (cards) => {
        this.savedCards.set(cards);
        void this.presentAlert(this.text('payment.delete_card.success'), 'OK');
      },
      error: () => void this.presentAlert(this.text('payment.delete_card.error')),
    });
  }

  protected resetPage(): void {
    this.paymentStep.set('first');
    this.updateSavedCards();
  }

  private updateSavedCards(): void {
    if (!this.cardSavingEnabled) return;
    this.paytenService
      .getSavedCards()
      // Without the list the player can still pay with a new card.
      .pipe(catchError(() => EMPTY))
      .subscribe((cards) => this.savedCards.set(cards));
  }

  private async payinWithNewCard({
    amount,
    saveCard,
    cardBrand,
  }: FirstStepPaymentData): Promise<void> {
    const session = await this.openSession(amount, saveCard, cardBrand.toLowerCase());
    this.session.set(session);
    // It is needed only when the player has entered his card, and is then tried again.
    this.paytenHelperService.loadEncryptionScript(session.sessionToken).catch(() => undefined);
    this.paymentStep.set('second');
  }

  private async payinWithSavedCard(
    { amount, cardKey }: FirstStepPaymentData,
    cvv?: string,
  ): Promise<void> {
    const session = await this.openSession(amount, false);
    await this.paytenHelperService.loadEncryptionScript(session.sessionToken);
    const card = await this.ask(this.paytenService.getSavedCardToken(cardKey));
    if (card.ovixResponseStatus !== 'OK' || !card.data) throw new PaymentFault();
    const payment = {
      ...session,
      cardToken: card.data,
      encryptedCvv: await this.paytenHelperService.encryptCvv(cvv),
      brand: this.paytenHelperService.detectBrand(cardKey),
    };
    await this.finishPayment(this.paytenService.payinDepositWithSavedCard(amount, payment));
  }

  private async openSession(
    amount: string,
    saveCard: boolean,
    brand?: string,
  ): Promise<PaytenSession> {
    const reply: PaytenSessionReply = await this.ask(
      this.paytenService.getSession(amount, saveCard, this.getPlatform(), brand),
    );
    const { ovixResponseStatus: status, data, message } = reply.OvixResponse ?? {};
    if (status !== 'OK' || !data?.sessionToken) throw new PaymentFault(message);
    return data;
  }

  private getPlatform(): AppPlatform {
    if (this.utilsService.isApplication()) return 'mobile-app';
    return this.utilsService.isPWA() ? 'pwa' : 'mobile-web';
  }

  private async encryptData(card: CardFormData): Promise<string> {
    const helper = this.paytenHelperService;
    try {
      return await helper.encryptData(
        helper.clearCardNumberFormat(card.pan),
        card.cardHolderName,
        card.expiryMonth,
        helper.getFullYear(card.expiryYear),
        card.cvv,
        helper.generateNonce(),
      );
    } catch (fault) {
      const text = encryptionFaults[(fault as Error).message] ?? 'payment.invalid_data';
      throw new PaymentFault(this.text(text));
    }
  }

  /** Leads to the card page, on which the player confirms the payment. */
  private async do3d(session: PaytenSession, encryptedData: string): Promise<void> {
    const amount = this.transactionAmount();
    const address = this.getUrlFor3DAuth();
    if (this.utilsService.isApplication()) {
      const isSent = await this.paytenWindowService.pay(amount, session, address, encryptedData);
      return isSent ? this.resetPage() : undefined;
    }
    const leave = () => {
      const form = this.cardPageForm().getFormElement();
      form.querySelector('[name=encryptedData]')?.remove();
      const field = document.createElement('input');
      form.append(Object.assign(field, { name: 'encryptedData', value: encryptedData }));
      form.submit();
    };
    await this.finishPayment(this.paytenService.payOnCardPage(amount, session, leave));
  }

  private async finishPayment(payment: Observable<PayInOutcome>): Promise<void> {
    const outcome = await firstValueFrom(
      answeredInTime(payment).pipe(
        // Nothing was sent, so the form stays as it is.
        defaultIfEmpty(null),
        catchError(() => EMPTY),
        takeUntil(this.isBack),
        takeUntilDestroyed(this.destroyRef),
      ),
      { defaultValue: undefined },
    );
    if (this.destroyRef.destroyed || !this.authStateService.isAuthenticated()) return;
    if (outcome === null) return;
    if (!outcome) {
      this.resetPage();
      return this.paymentNoticesService.askForPatience();
    }
    const { data, message } = outcome.result;
    const notice = data
      ? await this.handleFinishPaymentResponse(data)
      : await this.handleServerError(message);
    // Until then, a tap in another tab pays nothing.
    void notice.onDidDismiss().then(outcome.seen);
  }

  private handleFinishPaymentResponse(deposit: DepositRequest): Promise<HTMLIonAlertElement> {
    const { status, amount = 0, uuid = '' } = deposit;
    const isPaid = status === 0;
    this.transactionData.set(deposit);
    this.paymentStep.set('finished');
    if (isPaid) {
      this.analyticsService.handleSuccessfulPayinEvent(amount, uuid, 'card');
      this.appMetricaService.triggerFirstTimeDeposit(Number(amount), uuid, 'card');
    }
    return this.presentAlert(
      this.text(isPaid ? 'payment.transaction_successful' : 'payment.transaction_declined'),
      this.text('profile.deposit'),
    );
  }

  /** Whatever happens, the button comes back, and the player is told what has failed. */
  private async whileLoading(work: () => Promise<void>): Promise<void> {
    this.publishLoading(true);
    try {
      await work();
    } catch (failure) {
      // Without a session, the player already knows that he has to log in.
      if (this.destroyRef.destroyed || !this.authStateService.isAuthenticated()) return;
      await this.handleServerError(failure instanceof PaymentFault ? failure.message : '');
    } finally {
      // By now the flag may belong to the next screen.
      if (!this.destroyRef.destroyed) this.publishLoading(false);
    }
  }

  private ask<T>(request: Observable<T>): Promise<T> {
    return firstValueFrom(request.pipe(takeUntilDestroyed(this.destroyRef)));
  }

  private publishLoading(isLoading: boolean): void {
    this.cardPaymentHelperService.publishLoading(this.origin, isLoading);
  }

  private handleServerError(message: string): Promise<HTMLIonAlertElement> {
    return this.presentAlert(message || this.text('l_help.contact.dialog_server_error'));
  }

  private presentAlert(
    message: string,
    header = this.text('global.error'),
  ): Promise<HTMLIonAlertElement> {
    return this.dialogService.openAlert({ header, message, buttons: ['OK'] });
  }

  /** On the desktop the second step stands in a dialog. */
  private showDialog(isShown: boolean): void {
    if (isShown === Boolean(this.dialog)) return;
    if (!isShown) {
      void this.dialog?.then((dialog) => dialog.dismiss());
      this.dialog = undefined;
      return;
    }
    this.dialog = this.dialogService.openDialog({
      component: TemplateDialogComponent,
      componentProps: { content: this.secondStep() },
      cssClass: 'custom-modal',
      backdropDismiss: false,
      htmlAttributes: { 'aria-label': this.text('profile.payin_card') },
    });
  }

  private text(key: string): string {
    return this.translateService.instant(key) as string;
  }
}
