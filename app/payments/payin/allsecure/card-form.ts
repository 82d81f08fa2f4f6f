import { signal } from '@angular/core';
import { FormControl, FormGroup, ValidatorFn, Validators } from '@angular/forms';
import { namePattern } from '../../../platform/account/person-name';
import type { UserInfo } from '../../../platform/account/player-records';
import { typedDigits } from '../../../platform/base/figures/typed-digits';
import { operatorNow } from '../../../platform/base/requests/operator-time';
import { tidyTyped } from '../../../shared/fields/tidy-typed';
import type { AllSecureSavedCard } from './allsecure-saved-card';
import { expirationDateValidator, twoDigitYearValidator, validMonthValidator } from './card-checks';
import { onlyNameSigns, withoutMarks } from './card-holder';
import { endOfCard } from './card-validity';
import { drawCardFields, drawCvvField, type FieldLook } from './hosted-fields';
import type { CardError, Payment } from './payment-js';

/** The provider's fields need this time before they can be shown. */
const fieldsMs = 500;
/** After this time without an answer the provider counts as missing. */
const patienceMs = 20_000;
const knownCards = ['visa', 'mastercard', 'maestro', 'dinacard'];

const plain = <T>(value: T) => new FormControl(value, { nonNullable: true });

/** What stands around the fields that the provider draws. */
interface Surroundings {
  places(): Record<'number' | 'newCvv' | 'savedCvv', HTMLElement> | undefined;
  look(): FieldLook;
}

/**
 * The data of a card: the client's own fields, and what the provider's fields tell about themselves. Number and
 * CVV never arrive here.
 */
export class CardForm {
  readonly group = new FormGroup({
    card_holder: plain(''),
    /** Whether the provider's field has a valid number. The same holds for the CVV. */
    card_number: plain(false),
    exp_month: plain(''),
    exp_year: plain(''),
    card_cvv: new FormControl(false, { nonNullable: true, validators: Validators.requiredTrue }),
    saveCard: plain(false),
  });
  readonly fields = this.group.controls;
  readonly showNewCardForm = signal(false);
  readonly showCvvRefreshForm = signal(false);
  readonly showInvalidCardNumberError = signal(false);
  readonly showInvalidCvvError = signal(false);
  readonly cardType = signal('card');

  private readonly newCardChecks: [FormControl, ValidatorFn[]][];
  private newCardPayment: Payment | undefined;
  private savedCardPayment: Payment | undefined;
  private chosen: AllSecureSavedCard | undefined;
  /** The saved card for which the CVV field was drawn. */
  private cvvReference: string | null = null;

  constructor(private readonly surroundings: Surroundings) {
    const {
      card_holder: holder,
      card_number: number,
      exp_month: month,
      exp_year: year,
    } = this.fields;
    this.newCardChecks = [
      [holder, [Validators.required, Validators.pattern(namePattern)]],
      [number, [Validators.requiredTrue]],
      [month, [Validators.required, validMonthValidator]],
      [year, [Validators.required, twoDigitYearValidator]],
    ];
    this.checkNewCard(true);
  }

  /** Shows the fields that this choice needs, and none without a choice. */
  async open(card: AllSecureSavedCard): Promise<void> {
    this.chosen = card;
    const isNew = card.cardNumberInput === 'new';
    if (!isNew && !card.externalId) return this.closeFields();
    if (isNew && this.showNewCardForm()) return;
    if (this.showCvvRefreshForm() && this.cvvReference === card.externalId) return;
    this.checkNewCard(isNew);
    (isNew ? this.showCvvRefreshForm : this.showNewCardForm).set(false);
    if (isNew) this.drawNewCardFields();
    else this.drawSavedCardField(card.externalId!);
    await new Promise((resolve) => setTimeout(resolve, fieldsMs));
    // Meanwhile the player may have chosen another card.
    if (this.chosen === card) (isNew ? this.showNewCardForm : this.showCvvRefreshForm).set(true);
  }

  /** For another theme, which the provider's fields do not follow by themselves. */
  redraw(): void {
    if (this.newCardPayment) this.drawNewCardFields();
  }

  reset(): void {
    this.chosen = undefined;
    this.newCardPayment = undefined;
    this.closeFields();
    this.group.reset();
  }

  cleanHolder(field: HTMLInputElement): void {
    tidyTyped(field, this.fields.card_holder, onlyNameSigns);
  }

  /** Leads on to the next field when this one is complete. */
  cleanExpiry(name: 'exp_month' | 'exp_year', yearField: HTMLElement): void {
    const { exp_month: month, [name]: field } = this.fields;
    field.setValue(typedDigits(field.value).slice(0, 2));
    if (field.value.length < 2 || month.hasError('invalidMonth')) return;
    if (name === 'exp_month') yearField.focus();
    else if (endOfCard(month.value, field.value).getTime() > operatorNow()) {
      this.newCardPayment?.focusCvv();
    }
  }

  /** Marks what is missing or wrong. */
  showFaults(): void {
    this.group.markAllAsTouched();
    this.showInvalidCardNumberError.set(!this.fields.card_number.value);
    this.showInvalidCvvError.set(!this.fields.card_cvv.value);
  }

  /** Gives the card to the provider and returns the token with which it can pay. */
  tokenize(player: UserInfo | null | undefined): Promise<string> {
    const { card_holder: holder, exp_month: month, exp_year: year } = this.group.getRawValue();
    const card: Record<string, string> = {
      card_holder: withoutMarks(holder),
      month,
      year,
      ...(player && {
        email: player.email,
        billingAddress1: `${player.street ?? ''} ${player.streetNumber ?? ''}`,
        billingCity: player.city ?? '',
        billingPostcode: player.code,
        billingCountry: player.country ?? '',
        billingPhone: player.phoneNumber ?? '',
      }),
    };
    return inTime((success, failure) => this.newCardPayment?.tokenize(card, success, failure));
  }

  /** Gives the provider the CVV of the saved card. */
  refreshCvv(): Promise<void> {
    return inTime((success, failure) => this.savedCardPayment?.refreshCvv(success, failure));
  }

  /** The provider's fields are drawn anew when they are needed again, so nothing stays in them. */
  private closeFields(): void {
    this.showNewCardForm.set(false);
    this.showCvvRefreshForm.set(false);
  }

  private checkNewCard(isNew: boolean): void {
    for (const [field, checks] of this.newCardChecks) {
      field.setValidators(isNew ? checks : null);
      field.updateValueAndValidity();
    }
    this.group.setValidators(isNew ? expirationDateValidator : null);
    this.group.updateValueAndValidity();
  }

  private drawNewCardFields(): void {
    const places = this.surroundings.places();
    if (!places) return;
    this.cardType.set('card');
    this.showInvalidCardNumberError.set(false);
    if (!this.showCvvRefreshForm()) {
      this.fields.card_number.setValue(false);
      this.takeCvv(false);
      this.showInvalidCvvError.set(false);
    }
    const { number, newCvv: cvv } = places;
    this.newCardPayment = drawCardFields({ number, cvv }, this.surroundings.look(), {
      numberChanged: ({ validNumber, cardType }) => {
        this.showInvalidCardNumberError.set(!validNumber);
        this.fields.card_number.setValue(validNumber);
        this.cardType.set(knownCards.includes(cardType) ? cardType : 'card');
      },
      cvvChanged: ({ validCvv }) => this.takeCvv(validCvv),
    });
  }

  private drawSavedCardField(reference: string): void {
    const places = this.surroundings.places();
    if (!places) return;
    this.cvvReference = reference;
    this.takeCvv(false);
    this.showInvalidCvvError.set(false);
    this.savedCardPayment = drawCvvField(places.savedCvv, reference, this.surroundings.look(), {
      cvvChanged: ({ validCvv }) => this.takeCvv(validCvv),
    });
  }

  private takeCvv(isValid: boolean): void {
    this.showInvalidCvvError.set(!isValid);
    this.fields.card_cvv.setValue(isValid);
  }
}

/** The answer of the provider's script. One that comes too late pays nothing. */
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
