import {
  Component,
  DestroyRef,
  effect,
  ElementRef,
  inject,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import {
  FormControl,
  NonNullableFormBuilder,
  ReactiveFormsModule,
  ValidatorFn,
  Validators,
} from '@angular/forms';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { catchError, EMPTY, firstValueFrom, merge, Observable, of } from 'rxjs';
import { UserInfoService } from '../../../platform/account/user-info.service';
import { GlobalConfig } from '../../../platform/base/global-config';
import { formatCurrency } from '../../../platform/base/number-format';
import { readTypedAmount } from '../../../platform/money/typed-amount';
import type { AllSecureDebitReply } from '../../../platform/payments/allsecure-records';
import { FaceService } from '../../../platform/start-up/face.service';
import { ModalsHelperService } from '../../../shared/dialogs/modals-helper.service';
import { FieldInputDirective } from '../../../shared/fields/field-input.directive';
import { FormFieldComponent } from '../../../shared/fields/form-field.component';
import { NotLoadedComponent } from '../../../shared/not-loaded/not-loaded.component';
import { AppNavigationRoutes } from '../../../shared/routes/app-navigation-routes';
import { AllSecurePaymentsService } from './allsecure-payments.service';
import { AllSecureSavedCard } from './allsecure-saved-card';
import { AllSecureService } from './allsecure.service';
import { onlyLetters, withoutMarks } from './card-holder';
import { endOfCard } from './card-validity';
import { drawCardFields, drawCvvField } from './hosted-fields';
import { PayinAllsecureSavedCardsComponent } from './payin-allsecure-saved-cards.component';
import type { CardError, Payment } from './payment-js';

/** The provider's fields need this time before they can be shown. */
const fieldsMs = 500;
/** After this time without an answer the provider counts as missing. */
const patienceMs = 20_000;
const knownCards = ['visa', 'mastercard', 'maestro', 'dinacard'];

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
    NotLoadedComponent,
    PayinAllsecureSavedCardsComponent,
    ReactiveFormsModule,
    TranslatePipe,
  ],
})
export class PayinAllsecureComponent {
  private readonly allSecureService = inject(AllSecureService);
  private readonly allSecurePaymentsService = inject(AllSecurePaymentsService);
  private readonly translateService = inject(TranslateService);
  private readonly userInfoService = inject(UserInfoService);
  private readonly modalsHelperService = inject(ModalsHelperService);
  private readonly navController = inject(NavController);
  private readonly dialog = inject(IonModalToken, { optional: true });
  private readonly destroyRef = inject(DestroyRef);

  readonly isRegistrationFinished = input(false);
  readonly minAmount = input(0);
  readonly maxAmount = input(0);
  readonly isModal = input(false);
  readonly payinCardFirstStepAmount = input<number | string | null>();
  /** The operator has answered, so the amount is no longer needed. */
  // eslint-disable-next-line @angular-eslint/no-output-on-prefix -- the page binds it by this name
  readonly onHandlePayment = output();

  private readonly builder = inject(NonNullableFormBuilder);
  protected readonly paymentForm = this.builder.group({
    payinAmount: new FormControl<number | null>(null, [
      Validators.required,
      (field) => Validators.min(this.minAmount())(field),
      (field) => Validators.max(this.maxAmount())(field),
    ]),
    cardInfo: this.builder.control(new AllSecureSavedCard(), [
      Validators.required,
      this.allSecureService.cardInfoValidator,
    ]),
  });
  protected readonly paymentExtendedForm = this.builder.group({
    card_holder: '',
    card_number: false,
    exp_month: '',
    exp_year: '',
    card_cvv: [false, Validators.requiredTrue],
    saveCard: false,
  });
  private readonly card = this.paymentExtendedForm.controls;
  private readonly newCardChecks: [FormControl, ValidatorFn[]][] = [
    [this.card.card_holder, [Validators.required]],
    [this.card.card_number, [Validators.requiredTrue]],
    [this.card.exp_month, [Validators.required, this.allSecureService.validMonthValidator]],
    [this.card.exp_year, [Validators.required, this.allSecureService.twoDigitYearValidator]],
  ];
  /** Redraws the form when a check has ended. */
  private readonly change = toSignal(
    merge(this.paymentForm.events, this.paymentExtendedForm.events),
  );

  protected readonly isScriptLoaded = toSignal(this.allSecureService.isAllSecureScriptReady());
  protected readonly isScriptMissing = signal(false);
  protected readonly termsAndConditions = signal(false);
  protected readonly showNewCardForm = signal(false);
  protected readonly showCvvRefreshForm = signal(false);
  protected readonly showInvalidCardNumberError = signal(false);
  protected readonly showInvalidCvvError = signal(false);
  protected readonly cardType = signal('card');
  protected readonly disableButton = signal(false);
  protected readonly savedCards = signal<AllSecureSavedCard[]>([]);
  protected readonly termsAddress =
    GlobalConfig.icParams['externalLinks.allSecurePaymentGeneralConditions'];

  private readonly numberPlace = viewChild<ElementRef<HTMLElement>>('numberPlace');
  private readonly newCvvPlace = viewChild<ElementRef<HTMLElement>>('newCvvPlace');
  private readonly savedCvvPlace = viewChild<ElementRef<HTMLElement>>('savedCvvPlace');
  private readonly yearField = viewChild<ElementRef<HTMLElement>>('yearField');
  private modeLightDark = true;
  private newCardPayment: Payment | undefined;
  private savedCardPayment: Payment | undefined;
  /** The saved card for which the CVV field was drawn. */
  private cvvReference: string | null = null;

  constructor() {
    this.checkNewCard(true);
    void this.loadScript();
    this.loadSavedCards();
    effect(() => this.paymentForm.controls.payinAmount.setValue(this.readAmount()));
    this.paymentForm.controls.cardInfo.valueChanges
      .pipe(takeUntilDestroyed())
      .subscribe((card) => void this.openCardForm(card));
    inject(FaceService)
      .getBackgroundThemeFavSubject()
      .pipe(takeUntilDestroyed())
      .subscribe((isLight) => {
        this.modeLightDark = isLight;
        if (this.newCardPayment) this.drawNewCardFields();
      });
  }

  protected async loadScript(): Promise<void> {
    this.isScriptMissing.set(false);
    const isLate = new Promise<false>((resolve) => setTimeout(() => resolve(false), patienceMs));
    const runs = await Promise.race([this.allSecureService.loadAllSecureScript(), isLate]);
    this.isScriptMissing.set(!runs);
  }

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
      });
  }

  protected cleanHolder(): void {
    const { card_holder: holder } = this.card;
    holder.setValue(onlyLetters(holder.value));
  }

  /** Leads on to the next field when this one is complete. */
  protected cleanExpiry(name: 'exp_month' | 'exp_year'): void {
    const field = this.card[name];
    field.setValue(field.value.replace(/\D/g, '').slice(0, 2));
    if (field.value.length < 2 || this.card.exp_month.hasError('invalidMonth')) return;
    if (name === 'exp_month') this.yearField()?.nativeElement.focus();
    else if (endOfCard(this.card.exp_month.value, field.value).getTime() > Date.now()) {
      this.newCardPayment?.focusCvv();
    }
  }

  protected canPay(): boolean {
    this.change();
    return (
      this.paymentForm.valid &&
      this.paymentExtendedForm.valid &&
      this.isRegistrationFinished() &&
      this.termsAndConditions() &&
      !this.disableButton()
    );
  }

  protected interceptSubmit(): void {
    if (this.disableButton()) return;
    const fault = this.findAmountFault();
    if (fault) {
      void this.allSecureService.presentAlert(this.text('global.error'), fault);
    } else if (this.canPay()) {
      void this.pay();
    } else {
      this.paymentExtendedForm.markAllAsTouched();
      this.showInvalidCardNumberError.set(!this.card.card_number.value);
      this.showInvalidCvvError.set(!this.card.card_cvv.value);
    }
  }

  protected async cardRemoved(card: AllSecureSavedCard): Promise<void> {
    const { cardNumber, externalId, merchanTransactionId } = card;
    const reply = await firstValueFrom(
      this.allSecureService
        .removeSavedCard(cardNumber, externalId ?? '', merchanTransactionId ?? '')
        .pipe(catchError(() => of(null))),
    );
    const isDeleted = reply?.OvixResponse?.ovixResponseStatus === 'OK';
    if (isDeleted) this.loadSavedCards();
    await this.allSecureService.presentAlert(
      this.text(isDeleted ? 'payment.delete_card.success' : 'global.error'),
      this.text('payment.card_deletion'),
    );
  }

  protected openTerms(click: Event): void {
    click.preventDefault();
    const address = this.termsAddress?.replace(
      '$lang$',
      this.translateService.getCurrentLang() ?? '',
    );
    if (address) {
      void this.modalsHelperService.openExternalLinkInModal(address, 'external-iframe--modal');
    }
  }

  /** Leads back to the list of cards, in a new dialog. */
  protected reloadPayingModal(): void {
    this.modalsHelperService.openBankPayinModal();
  }

  protected openOtherMethods(): void {
    void this.dialog?.dismiss();
    void this.navController.navigateForward(AppNavigationRoutes.BANK_PAYIN);
  }

  private readAmount(): number | null {
    const amount = this.payinCardFirstStepAmount();
    return typeof amount === 'string' ? (readTypedAmount(amount) ?? null) : (amount ?? null);
  }

  /** The text for an amount that cannot be paid in. */
  private findAmountFault(): string | undefined {
    const { payinAmount: field } = this.paymentForm.controls;
    if (field.value && field.hasError('min')) {
      return `${this.text('profile.min_payin')} ${formatCurrency(this.minAmount())}`;
    }
    if (field.hasError('max')) {
      return `${this.text('profile.maximum_amount')} ${formatCurrency(this.maxAmount())}`;
    }
    return field.value ? undefined : this.text('withdrawal.dialog_insert_amount');
  }

  private checkNewCard(isNew: boolean): void {
    for (const [field, checks] of this.newCardChecks) {
      field.setValidators(isNew ? checks : null);
      field.updateValueAndValidity();
    }
    this.paymentExtendedForm.setValidators(
      isNew ? this.allSecureService.expirationDateValidator() : null,
    );
    this.paymentExtendedForm.updateValueAndValidity();
  }

  private async openCardForm(card: AllSecureSavedCard): Promise<void> {
    const isNew = card.cardNumberInput === 'new';
    if (isNew ? this.showNewCardForm() : !card.externalId) return;
    if (this.showCvvRefreshForm() && this.cvvReference === card.externalId) return;
    this.checkNewCard(isNew);
    (isNew ? this.showCvvRefreshForm : this.showNewCardForm).set(false);
    if (isNew) this.drawNewCardFields();
    else this.drawSavedCardField(card.externalId!);
    await new Promise((resolve) => setTimeout(resolve, fieldsMs));
    // Meanwhile the player may have chosen another card.
    if (this.paymentForm.controls.cardInfo.value !== card) return;
    (isNew ? this.showNewCardForm : this.showCvvRefreshForm).set(true);
  }

  private drawNewCardFields(): void {
    const number = this.numberPlace()?.nativeElement;
    const cvv = this.newCvvPlace()?.nativeElement;
    if (!number || !cvv) return;
    this.cardType.set('card');
    this.showInvalidCardNumberError.set(false);
    if (!this.showCvvRefreshForm()) {
      this.card.card_number.setValue(false);
      this.card.card_cvv.setValue(false);
      this.showInvalidCvvError.set(false);
    }
    this.newCardPayment = drawCardFields({ number, cvv }, this.look(), {
      numberChanged: ({ validNumber, cardType }) => {
        this.showInvalidCardNumberError.set(!validNumber);
        this.card.card_number.setValue(validNumber);
        this.cardType.set(knownCards.includes(cardType) ? cardType : 'card');
      },
      cvvChanged: ({ validCvv }) => this.takeCvv(validCvv),
    });
  }

  private drawSavedCardField(reference: string): void {
    const place = this.savedCvvPlace()?.nativeElement;
    if (!place) return;
    this.cvvReference = reference;
    this.takeCvv(false);
    this.showInvalidCvvError.set(false);
    this.savedCardPayment = drawCvvField(place, reference, this.look(), {
      cvvChanged: ({ validCvv }) => this.takeCvv(validCvv),
    });
  }

  private takeCvv(isValid: boolean): void {
    this.showInvalidCvvError.set(!isValid);
    this.card.card_cvv.setValue(isValid);
  }

  private look() {
    return { isLight: this.modeLightDark, isModal: this.isModal() };
  }

  private async pay(): Promise<void> {
    this.disableButton.set(true);
    const { payinAmount, cardInfo } = this.paymentForm.getRawValue();
    try {
      const debit = this.showCvvRefreshForm()
        ? await this.prepareSavedCard(payinAmount!, cardInfo)
        : await this.prepareNewCard(payinAmount!, cardInfo);
      const isAnswered = await this.allSecurePaymentsService.pay(
        payinAmount!,
        debit,
        () => void this.dialog?.dismiss(),
      );
      if (isAnswered && !this.destroyRef.destroyed) this.startAnew();
    } catch (errors) {
      this.tellErrors(errors as CardError[] | undefined);
    } finally {
      this.disableButton.set(false);
    }
  }

  private async prepareNewCard(amount: number, { cardNumber }: AllSecureSavedCard): Promise<Debit> {
    const { card_holder: holder, exp_month: month, exp_year: year } = this.card;
    const { saveCard } = this.paymentExtendedForm.getRawValue();
    const player = await this.userInfoService.getIUserInfo();
    const card: Record<string, string> = {
      card_holder: withoutMarks(holder.value),
      month: month.value,
      year: year.value,
      ...(player && {
        email: player.email,
        billingAddress1: `${player.street ?? ''} ${player.streetNumber ?? ''}`,
        billingCity: player.city ?? '',
        billingPostcode: player.code,
        billingCountry: player.country ?? '',
        billingPhone: player.phoneNumber ?? '',
      }),
    };
    const token = await inTime<string>((success, failure) =>
      this.newCardPayment?.tokenize(card, success, failure),
    );
    return (id) => this.allSecureService.createDeposit(amount, token, saveCard, cardNumber, id);
  }

  private async prepareSavedCard(
    amount: number,
    { cardNumber, externalId }: AllSecureSavedCard,
  ): Promise<Debit> {
    await inTime<void>((success, failure) => this.savedCardPayment?.refreshCvv(success, failure));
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
    this.paymentForm.reset({ payinAmount: null });
    this.paymentExtendedForm.reset();
    this.onHandlePayment.emit();
    this.termsAndConditions.set(false);
    this.showNewCardForm.set(false);
    this.showCvvRefreshForm.set(false);
    this.newCardPayment = undefined;
    this.loadSavedCards();
  }

  private tellErrors(errors: CardError[] | undefined): void {
    if (errors?.length) this.allSecureService.processErrorMessages(errors);
    else {
      void this.allSecureService.presentAlert(
        this.text('global.error'),
        this.text('account.no_answer'),
      );
    }
  }

  private text(key: string): string {
    return this.translateService.instant(key) as string;
  }
}

/** The request that pays, with the id of its movement. */
type Debit = (movement: string) => Observable<AllSecureDebitReply | null>;

/** The answer of the provider's script. What comes too late pays nothing. */
function inTime<T>(
  ask: (success: (answer: T) => void, failure: (errors?: CardError[]) => void) => void,
): Promise<T> {
  return new Promise((resolve, reject) => {
    // eslint-disable-next-line @typescript-eslint/prefer-promise-reject-errors -- the script's own errors
    const fail = (errors?: CardError[]) => reject(errors);
    setTimeout(fail, patienceMs);
    ask(resolve, fail);
  });
}
