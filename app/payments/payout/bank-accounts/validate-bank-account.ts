import { FormControl, Validators } from '@angular/forms';
import { textOf } from '../../../platform/base/configuration/settings';
import {
  BankAccountValidator,
  checksAccountNumbers,
} from '../../../platform/payments/bank-account-validator';

export const digitsOfNumber = 18;
export const accountNumberRules = [
  Validators.required,
  Validators.pattern(/^\d*$/),
  Validators.maxLength(digitsOfNumber),
];

/**
 * Fills up the number in the field, or marks it as wrong until the player changes it. Where the operator
 * checks no numbers, each one is right.
 */
export function validateBankAccount(control: FormControl<string>): boolean {
  if (!checksAccountNumbers()) return true;
  if (control.value === '' || control.hasError('pattern')) return false;
  const codes = textOf('VALID_BANK_ID_CODES');
  const whole = BankAccountValidator.validateBankAccountNumber(control.value, codes ?? '');
  if (whole) control.setValue(whole);
  else control.setErrors({ wrongNumber: true });
  return whole !== null;
}
