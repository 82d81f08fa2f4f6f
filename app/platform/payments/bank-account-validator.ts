import { textOf, type SettingSource } from '../base/configuration/settings.ts';

/** Some back ends send the name of a format, so every text but a "no" switches the check on. */
export const checksAccountNumbers = (source?: SettingSource): boolean =>
  !/^(disabled?|false|no?|off|0)?$/i.test(textOf('CHECKING_ACCOUNT_FORMAT', source));

const controlDigitsFit = (account: string): boolean => BigInt(account) % 97n === 1n;

/** Serbian account numbers: three digits of the bank, thirteen of the account, two control digits. */
export const BankAccountValidator = {
  /**
   * The number with all its 18 digits, or null when it is wrong. People leave out the zeros after the bank's
   * digits. `validBankIdCodes` are joined by "#".
   */
  validateBankAccountNumber(account: string, validBankIdCodes: string): string | null {
    const [, bank, middle, control] = /^(\d{3})(\d{1,13})(\d{2})$/.exec(account) ?? [];
    if (!bank || !validBankIdCodes.split('#').includes(bank)) return null;
    const whole = bank + middle.padStart(13, '0') + control;
    return controlDigitsFit(whole) ? whole : null;
  },
};
