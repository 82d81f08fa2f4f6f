import { ValidatorFn, Validators } from '@angular/forms';
import { Birthday, isAdult } from '../../platform/account/birthday';
import { namePattern } from '../../platform/account/person-name';
import { phoneDigits } from '../../platform/account/phone-number';

const letters = 'a-zA-ZČĆĐŠŽčćđšž';
const matches = (pattern: string) => [Validators.required, Validators.pattern(`^${pattern}$`)];

/** A date as the form shows it: "05.03.1990". */
export function fromDateText(text: string): Birthday {
  const [day, month, year] = text.split('.').map(Number);
  return { day, month, year };
}

/** For people and cities. */
export const nameRules = [Validators.required, Validators.pattern(namePattern)];
export const streetNumberRules = matches('[a-zA-Z\\d ]+');
export const phoneRules = matches(`\\d{${phoneDigits.least},${phoneDigits.most}}`);
export const jmbgRules = matches('\\d+');
export const otherNumberRules = matches('[a-zA-Z\\d ]+');

export const FinishRegistrationValidators = {
  /** Text "dd.MM.yyyy" of a player who may bet. */
  dateOfBirthValidator:
    (): ValidatorFn =>
    ({ value }) =>
      value && isAdult(fromDateText(String(value)), new Date())
        ? null
        : { noDateOfBirthMatch: true },

  /** A street begins with a letter or digit and is more than a number. */
  streetNameValidator: (): ValidatorFn => {
    const beginning = new RegExp(`^[${letters}\\d ]`);
    return ({ value }) => {
      const street = String(value ?? '');
      return beginning.test(street) && !Number(street) ? null : { errorStreetName: true };
    };
  },
};
