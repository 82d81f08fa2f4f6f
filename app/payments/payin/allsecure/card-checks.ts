import type { AbstractControl, ValidationErrors } from '@angular/forms';
import { operatorNow } from '../../../platform/base/requests/operator-time';
import type { AllSecureSavedCard } from './allsecure-saved-card';
import { endOfCard } from './card-validity';

const errorTexts: Partial<Record<string, string>> = {
  number: 'payment.pan_invalid',
  cvv: 'payment.cvv_invalid',
  month: 'payment.expiry_date_invalid',
  year: 'payment.expiry_date_invalid',
  card_holder: 'payment.card_holder_name_invalid',
  first_name: 'payment.card_holder_name_invalid',
  last_name: 'payment.card_holder_name_invalid',
};

/** The key of the text for a field that the provider does not accept. */
export const getErrorText = (attribute: string): string => errorTexts[attribute] ?? 'global.error';

/** For the group with the fields `exp_month` and `exp_year`. */
export function expirationDateValidator(group: AbstractControl): ValidationErrors | null {
  const month = group.get('exp_month')?.value as string;
  const year = group.get('exp_year')?.value as string;
  const isExpired = month && year && endOfCard(month, year).getTime() <= operatorNow();
  return isExpired ? { expired: true } : null;
}

export const twoDigitYearValidator = ({ value }: AbstractControl): ValidationErrors | null =>
  /^\d{2}$/.test(String(value)) ? null : { invalidNumber: true };

export function validMonthValidator({ value }: AbstractControl): ValidationErrors | null {
  if (value === '' || value === null) return null;
  const isMonth = Number(value) >= 1 && Number(value) <= 12;
  return isMonth ? null : { invalidMonth: true };
}

export function cardInfoValidator({ value }: AbstractControl): ValidationErrors | null {
  const card = value as AllSecureSavedCard | null;
  const isChosen = card?.cardNumber && (card.cardNumberInput ?? 'new') === 'new';
  return isChosen ? null : { invalidCardInfo: true };
}
