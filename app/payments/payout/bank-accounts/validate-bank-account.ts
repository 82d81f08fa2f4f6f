import type { FormControl } from '@angular/forms';
import { ParameterStore } from '../../../platform/base/parameter-store';
import { BankAccountValidator } from '../../../platform/payments/bank-account-validator';

/**
 * Fills up the number in the field, or marks it as wrong until the player changes it. Where the operator
 * checks no numbers, each one is right.
 */
export function validateBankAccount(control: FormControl<string>): boolean {
  const format = ParameterStore.getParameterValue('CHECKING_ACCOUNT_FORMAT') ?? 'DISABLE';
  if (format === 'DISABLE') return true;
  if (control.value === '') return false;
  const codes = ParameterStore.getParameterValue('VALID_BANK_ID_CODES') as string | undefined;
  const whole = BankAccountValidator.validateBankAccountNumber(control.value, codes ?? '');
  if (whole) control.setValue(whole);
  else control.setErrors({ wrongNumber: true });
  return whole !== null;
}
