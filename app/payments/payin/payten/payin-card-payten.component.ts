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
import { outputFromObservable, takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { Platform } from '@ionic/angular/platform';
import { catchError, EMPTY, firstValueFrom } from 'rxjs';
import { GlobalConfig } from '../../../platform/base/configuration/global-config';
import { isOn, textOf } from '../../../platform/base/configuration/settings';
import { ViewTypeService } from '../../../platform/base/page/view-type.service';
import type { PaytenSession } from '../../../platform/payments/payten-records';
import { PaytenService } from '../../../platform/payments/payten.service';
import { DialogService } from '../../../shared/dialogs/dialog.service';
import { playerText } from '../../../shared/player-text';
import { answerPress } from '../../../shared/taps/press-answers';
import { CardPaymentHelperService } from '../card/card-payment-helper.service';
import { CardSteps } from '../card/card-steps';
import type { FirstStepPaymentData } from '../card/first-step-form';
import { PaymentFirstStepComponent } from '../card/payment-first-step.component';
import { PaymentSecondStepFormComponent } from '../card/payment-second-step-form.component';
import { CardFormData, PaymentSecondStepComponent } from '../card/payment-second-step.component';
import { PaymentTransactionDetailsComponent } from '../card/payment-transaction-details.component';
import { CvvQuestionService } from './cvv-question.service';
import { cardPageAddress, PaytenPaymentsService } from './payten-payments.service';
import { TemplateDialogComponent } from './template-dialog.component';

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
  private readonly paytenService = inject(PaytenService);
  private readonly paytenPaymentsService = inject(PaytenPaymentsService);
  private readonly cvvQuestionService = inject(CvvQuestionService);
  private readonly cardPaymentHelperService = inject(CardPaymentHelperService);
  private readonly text = playerText();
  private readonly dialogService = inject(DialogService);
  private readonly viewTypeService = inject(ViewTypeService);
  private readonly destroyRef = inject(DestroyRef);

  protected readonly origin = 'payten';
  protected readonly steps = new CardSteps({
    origin: this.origin,
    declined: 'payment.transaction_declined',
  });

  readonly isRegistrationFinished = input(false);
  readonly amount = input<string>();
  readonly minAmount = input(0);
  readonly maxAmount = input(0);
  readonly amountHeld = outputFromObservable(toObservable(this.steps.heldAmount));
  readonly onHandlePayment = outputFromObservable(this.steps.emptied);

  protected readonly cardSavingEnabled = isOn('OVIX_PAYTEN_ENABLE_CARD_SAVING');
  private readonly cvvRequiredWithSavedCard = isOn('OVIX_PAYTEN_SAVED_CARD_CVV_REQUIRED');
  protected readonly cardBrands = textOf('paytenCardBrandsForDisplayInPayin');
  protected readonly currency = GlobalConfig.ccyForDisplay ?? '';
  protected readonly session = signal<PaytenSession | undefined>(undefined);
  protected readonly savedCards = signal<string[]>([]);

  private readonly secondStep = viewChild.required<TemplateRef<unknown>>('secondStep');
  private readonly cardPageForm = viewChild.required(PaymentSecondStepFormComponent);
  private dialog: Promise<HTMLIonModalElement> | undefined;

  constructor() {
    this.cardPaymentHelperService.publishDisableButton(this.origin, false);
    this.updateSavedCards();
    this.steps.emptied.subscribe(() => this.updateSavedCards());
    inject(Platform)
      .resume.pipe(takeUntilDestroyed())
      .subscribe(() => this.updateSavedCards());
    effect(() => this.showDialog(this.steps.current() === 'second' && !this.isPhone()));
    this.destroyRef.onDestroy(() => this.showDialog(false));
  }

  protected isPhone(): boolean {
    return this.viewTypeService.isViewTypeMobile();
  }

  protected getUrlFor3DAuth(): string {
    const session = this.session();
    return session ? cardPageAddress(session) : '';
  }

  protected async onSubmitAmount(data: FirstStepPaymentData): Promise<void> {
    if (data.cardKey === 'new') {
      return this.steps.openCardStep(data.amount, async () =>
        this.session.set(await this.paytenPaymentsService.openSession(data)),
      );
    }
    const cvv = this.cvvRequiredWithSavedCard ? await this.askCvv(data.cardKey) : '';
    // The question may outlive the page.
    if (cvv === undefined || this.destroyRef.destroyed) return;
    await this.steps.pay(() => this.paytenPaymentsService.withSavedCard(data, cvv), data.amount);
  }

  protected onFinishPayment(card: CardFormData): Promise<void> {
    return this.steps.pay(() =>
      this.paytenPaymentsService.withNewCard(
        this.steps.amount(),
        this.session()!,
        card,
        (encryptedData) => this.leaveForCardPage(encryptedData),
      ),
    );
  }

  protected async removeSavedCard(card: string): Promise<void> {
    const request = this.paytenService.removeSavedCard(card);
    try {
      const cards = await answerPress(() => firstValueFrom(request));
      await this.tell('OK', 'payment.delete_card.success');
      // Only under the message: the next card moves to the place of this one, and is deleted without a question.
      this.savedCards.set(cards);
    } catch {
      await this.tell(this.text('global.error'), 'payment.delete_card.error');
    }
  }

  private updateSavedCards(): void {
    if (!this.cardSavingEnabled) return;
    this.paytenService
      .getSavedCards()
      // Without the list the player can still pay with a new card.
      .pipe(catchError(() => EMPTY))
      .subscribe((cards) => this.savedCards.set(cards));
  }

  private async askCvv(card: string): Promise<string | undefined> {
    this.cardPaymentHelperService.publishDisableButton(this.origin, true);
    const cvv = await this.cvvQuestionService.ask(card);
    this.cardPaymentHelperService.publishDisableButton(this.origin, false);
    return cvv;
  }

  private leaveForCardPage(encryptedData: string): void {
    const form = this.cardPageForm().getFormElement();
    form.querySelector('[name=encryptedData]')?.remove();
    const field = document.createElement('input');
    form.append(Object.assign(field, { name: 'encryptedData', value: encryptedData }));
    form.submit();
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

  private tell(header: string, text: string): Promise<unknown> {
    return this.dialogService.openAlert({ header, message: this.text(text), buttons: ['OK'] });
  }
}
