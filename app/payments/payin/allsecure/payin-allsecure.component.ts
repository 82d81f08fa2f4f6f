/*
 * Takes a card payment from the form to the debit. The choice in `cardInfo` makes `cardForm` open
 * the matching fields of the provider. A press on the button goes through `interceptSubmit` to
 * `pay`, which first has the provider check the card data and then hands a function that debits
 * the card to `AllSecurePaymentsService`. Meanwhile `disableButton` locks the form and
 * `amountHeld` tells the parent the amount; `release` undoes both.
 */
import {
  Component,
  DestroyRef,
  effect,
  inject,
  input,
  output,
  signal,
  viewChildren,
} from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import {
  FormControl,
  NonNullableFormBuilder,
  ReactiveFormsModule,
  Validators,
} from '@angular/forms';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { TranslatePipe } from '@ngx-translate/core';
import { catchError, EMPTY, firstValueFrom, merge, of } from 'rxjs';
import { UserInfoService } from '../../../platform/account/user-info.service';
import { textOf } from '../../../platform/base/configuration/settings';
import { formatCurrency } from '../../../platform/base/figures/number-format';
import { runsInTime } from '../../../platform/base/outside/outside-scripts';
import { readTypedAmount } from '../../../platform/money/typed-amount';
import { AllSecureService } from '../../../platform/payments/allsecure.service';
import { PayInsService } from '../../../platform/payments/pay-ins.service';
import { FaceService } from '../../../platform/start-up/face.service';
import { ModalsHelperService } from '../../../shared/dialogs/modals-helper.service';
import { FieldInputDirective } from '../../../shared/fields/field-input.directive';
import { FormFieldComponent } from '../../../shared/fields/form-field.component';
import { NotLoadedComponent } from '../../../shared/not-loaded/not-loaded.component';
import { playerText } from '../../../shared/player-text';
import { answerPress } from '../../../shared/taps/press-answers';
import type { HeldAmount } from '../../amount/payment-amount';
import { PaymentNoticesService } from '../../notices/payment-notices.service';
import { PayinTermsComponent } from '../terms/payin-terms.component';
import { AllSecurePaymentsService, Debit } from './allsecure-payments.service';
import { AllSecureSavedCard } from './allsecure-saved-card';
import { cardInfoValidator, getErrorText } from './card-checks';
import { CardForm } from './card-form';
import { HostedFieldComponent } from './hosted-field.component';
import { PayinAllsecureSavedCardsComponent } from './payin-allsecure-saved-cards.component';
import type { CardError } from './payment-js';

/**
 * Pays in by card. Number and CVV stand in fields of the provider, so that they never reach this client.
 */
@Component({
  selector: 'tq-payin-allsecure',
  templateUrl: './payin-allsecure.component.html',
  styleUrl: './payin-allsecure.component.css',
  imports: [
    FieldInputDirective,
    FormFieldComponent,
    HostedFieldComponent,
    NotLoadedComponent,
    PayinAllsecureSavedCardsComponent,
    PayinTermsComponent,
    ReactiveFormsModule,
    TranslatePipe,
  ],
})
export class PayinAllsecureComponent {
  private readonly allSecureService = inject(AllSecureService);
  private readonly allSecurePaymentsService = inject(AllSecurePaymentsService);
  private readonly payInsService = inject(PayInsService);
  private readonly paymentNoticesService = inject(PaymentNoticesService);
  private readonly text = playerText();
  private readonly userInfoService = inject(UserInfoService);
  private readonly modalsHelperService = inject(ModalsHelperService);
  /**
   * Null on the page, where there is no dialog to dismiss.
   */
  private readonly dialog = inject(IonModalToken, { optional: true });
  private readonly faceService = inject(FaceService);
  private readonly destroyRef = inject(DestroyRef);

  readonly isRegistrationFinished = input(false);
  readonly minAmount = input(0);
  /**
   * While the parent has set no maximum, 0 turns down each positive amount.
   */
  readonly maxAmount = input(0);
  readonly isModal = input(false);
  readonly amount = input<number | string | null>();
  readonly amountHeld = output<HeldAmount | undefined>();
  /** The card has paid, so the amount is no longer needed. */
  readonly onHandlePayment = output();
  readonly showOtherMethods = output();
  /** In the dialog: the page with the other methods is loading. */
  protected readonly isLeaving = signal(false);

  private readonly builder = inject(NonNullableFormBuilder);
  /**
   * The limits are read inside the validators, at each check. Passing `this.minAmount()` directly
   * to `Validators.min` would fix the limit at its first value, 0.
   */
  protected readonly paymentForm = this.builder.group({
    payinAmount: new FormControl<number | null>(null, [
      Validators.required,
      (field) => Validators.min(this.minAmount())(field),
      (field) => Validators.max(this.maxAmount())(field),
    ]),
    cardInfo: this.builder.control(new AllSecureSavedCard(), [
      Validators.required,
      cardInfoValidator,
    ]),
  });
  /**
   * The three places come in the order of the template: number, CVV of a new card, CVV of a saved
   * one. Moving them there means changing the names here. With fewer than three in the view
   * `savedCvv` is undefined, and so is the result, so `cardForm` never gets a partial set.
   */
  protected readonly cardForm = new CardForm({
    places: () => {
      const [number, newCvv, savedCvv] = this.places().map(({ place }) => place().nativeElement);
      return savedCvv && { number, newCvv, savedCvv };
    },
    look: () => ({ isLight: this.faceService.backgroundTheme, isModal: this.isModal() }),
  });
  /**
   * Stands outside `paymentForm`, so neither the validity nor the reset of that group covers it;
   * `canPay` and `startAnew` see to it themselves.
   */
  protected readonly termsAndConditions = this.builder.control(false);
  /** Redraws the form when a check has ended. */
  private readonly change = toSignal(
    merge(this.paymentForm.events, this.cardForm.group.events, this.termsAndConditions.events),
  );

  protected readonly isScriptLoaded = toSignal(this.allSecureService.isAllSecureScriptReady());
  protected readonly isScriptMissing = signal(false);
  protected readonly disableButton = signal(false);
  protected readonly savedCards = signal<AllSecureSavedCard[]>([]);
  protected readonly termsAddress = textOf('externalLinks.allSecurePaymentGeneralConditions');

  /** Where the provider draws its fields: number and CVV of a new card, CVV of a saved one. */
  private readonly places = viewChildren(HostedFieldComponent);

  constructor() {
    void this.loadScript();
    this.loadSavedCards();
    // `setValue` runs the validators within the effect, and these read both limits. So the effect
    // runs again not only for a new amount but also for a new limit, and checks the amount against
    // it.
    effect(() => this.paymentForm.controls.payinAmount.setValue(this.readAmount()));
    this.paymentForm.controls.cardInfo.valueChanges
      .pipe(takeUntilDestroyed())
      .subscribe((card) => void this.cardForm.open(card));
    // The provider's fields take their colours when they are styled and inherit none from the
    // page, so a change of theme has to draw them again.
    this.faceService
      .getBackgroundThemeFavSubject()
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.cardForm.redraw());
  }

  /**
   * Clears the flag first, so that a further attempt does not start with the failure of the last
   * one.
   */
  protected async loadScript(): Promise<void> {
    this.isScriptMissing.set(false);
    const runs = await runsInTime(this.allSecureService.loadAllSecureScript());
    this.isScriptMissing.set(!runs);
  }

  /**
   * After a failure `EMPTY` ends without a value, so the present list and the chosen card stay as
   * they are.
   */
  protected loadSavedCards(): void {
    this.allSecureService
      .getAllCardForUser()
      // Without the list the player can still pay with a new card.
      .pipe(catchError(() => EMPTY))
      .subscribe((cards) => {
        this.savedCards.set(
          cards.map(({ cardNumber, externalId, cardBrand, paymentId }) =>
            Object.assign(new AllSecureSavedCard(), {
              cardNumber,
              externalId,
              cardBrand,
              merchanTransactionId: paymentId,
            }),
          ),
        );
        this.forgetDeletedCard();
      });
  }

  /**
   * The value of `change` is not used. Reading it ties the caller's view to the events of the
   * forms, because `valid` and `value` of a control are no signals and would not cause a redraw by
   * themselves.
   */
  protected canPay(): boolean {
    this.change();
    return (
      this.paymentForm.valid &&
      this.cardForm.group.valid &&
      this.isRegistrationFinished() &&
      this.termsAndConditions.value &&
      !this.disableButton()
    );
  }

  /**
   * The amount comes first, and its fault is told in an alert. Only with a good amount are faults
   * of the card and the terms shown at their fields. With a minimum of 100, an amount of 50 gives
   * the alert even if the terms are not accepted either.
   */
  protected interceptSubmit(): void {
    if (this.disableButton()) return;
    const fault = this.findAmountFault();
    if (fault) {
      void this.paymentNoticesService.presentAlert(this.text('global.error'), fault);
    } else if (this.canPay()) {
      void this.pay();
    } else {
      this.cardForm.showFaults();
      this.termsAndConditions.markAsTouched();
    }
  }

  protected async cardRemoved(card: AllSecureSavedCard): Promise<void> {
    const { cardNumber, externalId, merchanTransactionId } = card;
    const reply = await answerPress(() =>
      firstValueFrom(
        this.allSecureService
          .removeSavedCard(cardNumber, externalId ?? '', merchanTransactionId ?? '')
          .pipe(catchError(() => of(null))),
      ),
    );
    // A failed request has become null above, so it counts as not deleted, like any status other
    // than 'OK'.
    const isDeleted = reply?.OvixResponse?.ovixResponseStatus === 'OK';
    await this.paymentNoticesService.presentAlert(
      this.text(isDeleted ? 'payment.delete_card.success' : 'global.error'),
      this.text('payment.card_deletion'),
    );
    // Only under the message: the next card moves to the place of this one, and is deleted without a question.
    if (!isDeleted) return;
    this.savedCards.update((cards) => cards.filter((one) => one.cardNumber !== cardNumber));
    this.forgetDeletedCard();
  }

  /**
   * On the page this stays false, as the parent there only closes the panel.
   */
  protected leave(): void {
    this.isLeaving.set(this.isModal());
    this.showOtherMethods.emit();
  }

  /** Leads back to the list of cards, in a new dialog. */
  protected reloadPayingModal(): void {
    this.modalsHelperService.openBankPayinModal();
  }

  /** The player may have deleted the chosen card in another tab. */
  private forgetDeletedCard(): void {
    const { cardInfo } = this.paymentForm.controls;
    const { externalId } = cardInfo.value;
    // Compares by `externalId`. A choice without one, such as a new card, is left alone when the
    // list changes.
    const isKept = this.savedCards().some((card) => card.externalId === externalId);
    if (externalId && !isKept) cardInfo.setValue(new AllSecureSavedCard());
  }

  /**
   * A string is parsed, and one that cannot be read gives null. A number passes as it is: `??`
   * keeps 0, while a missing amount becomes null.
   */
  private readAmount(): number | null {
    const amount = this.amount();
    return typeof amount === 'string' ? (readTypedAmount(amount) ?? null) : (amount ?? null);
  }

  /** The text for an amount that cannot be paid in. */
  private findAmountFault(): string | undefined {
    const { payinAmount: field } = this.paymentForm.controls;
    // Zero can fall below the minimum too, but it should ask for an amount instead of naming the
    // limit. With a minimum of 100, 50 gets the text with the limit, while 0 and null pass on to
    // the last line.
    if (field.value && field.hasError('min')) {
      return `${this.text('profile.min_payin')} ${formatCurrency(this.minAmount())}`;
    }
    if (field.hasError('max')) {
      return `${this.text('profile.maximum_amount')} ${formatCurrency(this.maxAmount())}`;
    }
    return field.value ? undefined : this.text('withdrawal.dialog_insert_amount');
  }

  /**
   * Expects a form that `canPay` has approved, so the amount is not null here. The wait is checked
   * before anything is locked, so that turning back leaves nothing to release.
   */
  private async pay(): Promise<void> {
    if (this.payInsService.mustWait('allsecure')) return;
    const { payinAmount, cardInfo } = this.paymentForm.getRawValue();
    this.disableButton.set(true);
    // Fixed to two decimals, so 1500 becomes '1500.00'. With `isShown` false the parent does not
    // hide its amount for this.
    this.amountHeld.emit({ text: payinAmount!.toFixed(2), isShown: false });
    try {
      // The provider must accept the card data before a debit exists: if either call fails,
      // control goes to `catch` and nothing is charged.
      const debit = this.cardForm.showCvvRefreshForm()
        ? await this.prepareSavedCard(payinAmount!, cardInfo)
        : await this.prepareNewCard(payinAmount!, cardInfo);
      // From here on the outcome comes back through the callbacks, so the lock stays in place when
      // this method ends.
      this.allSecurePaymentsService.pay(payinAmount!, debit, {
        destroyRef: this.destroyRef,
        release: () => this.release(),
        empty: () => this.startAnew(),
      });
    } catch (errors) {
      // The player may have left while the provider was working. An output of a destroyed
      // component must not emit, and an alert would appear over another page.
      if (this.destroyRef.destroyed) return;
      this.release();
      this.tellErrors(errors as CardError[] | undefined);
    }
  }

  private release(): void {
    this.disableButton.set(false);
    this.amountHeld.emit(undefined);
  }

  /**
   * The wish to save the card is read before the first `await`, so a later change of the box does
   * not count. `cardNumber` is that of the choice, not the number typed, which stays with the
   * provider.
   */
  private async prepareNewCard(amount: number, { cardNumber }: AllSecureSavedCard): Promise<Debit> {
    const saveCard = this.cardForm.fields.saveCard.value;
    const token = await this.cardForm.tokenize(await this.userInfoService.getIUserInfo());
    return (id) => this.allSecureService.createDeposit(amount, token, saveCard, cardNumber, id);
  }

  /**
   * Refreshing the CVV yields no token; the debit names the card by its `externalId`.
   */
  private async prepareSavedCard(
    amount: number,
    { cardNumber, externalId }: AllSecureSavedCard,
  ): Promise<Debit> {
    await this.cardForm.refreshCvv();
    return (id) =>
      this.allSecureService.createDepositWithSavedCard(
        amount,
        externalId ?? '',
        false,
        cardNumber,
        id,
      );
  }

  private startAnew(): void {
    // The success of an earlier payment comes while the player pays again.
    if (this.disableButton()) return;
    // `cardInfo` is not named, so as a non-nullable control it returns to its first value, the
    // empty choice. Its `valueChanges` then reach `cardForm.open` as after a choice by the player.
    this.paymentForm.reset({ payinAmount: null });
    this.cardForm.reset();
    // The parent clears its own amount on this, and the empty value comes back through `amount`.
    this.onHandlePayment.emit();
    this.termsAndConditions.reset();
    // A card saved with this payment can now appear in the list.
    this.loadSavedCards();
    void this.dialog?.dismiss();
  }

  /**
   * Only the first error counts. The cast is not checked: a thrown `Error` has no element 0, so it
   * ends with the text for a missing answer.
   */
  private tellErrors(errors: CardError[] | undefined): void {
    const field = errors?.[0]?.attribute;
    // Without the name of a field the card is not at fault: its fields could not reach the provider.
    if (field) void this.paymentNoticesService.presentAlert(this.text(getErrorText(field)));
    else {
      void this.paymentNoticesService.presentAlert(
        this.text('global.error'),
        this.text('account.no_answer'),
      );
    }
  }
}
