/*
 * Holds the synchronous rules for the fields of the registration's second step, and turns the date
 * text of the form into numbers. Most rules pair "required" with a pattern; birthday and street
 * need code of their own.
 */
import { ValidatorFn, Validators } from '@angular/forms';
import { Birthday, isAdult } from '../../platform/account/birthday';
import {
  cityPattern,
  namePattern,
  streetBeginning,
  streetNumberPattern,
} from '../../platform/account/person-name';
import { phoneDigits } from '../../platform/account/phone-number';
import { operatorNow } from '../../platform/base/requests/operator-time';

/**
 * `Validators.pattern` accepts an empty value, so `required` has to reject it. A pattern given as
 * a string must match the whole value.
 */
const matches = (pattern: string | RegExp) => [Validators.required, Validators.pattern(pattern)];

/** A date as the form shows it: "05.03.1990". */
export function fromDateText(text: string): Birthday {
  // "05.03.1990" gives 5, 3 and 1990. An empty text gives day 0 and leaves month and year
  // undefined.
  const [day, month, year] = text.split('.').map(Number);
  return { day, month, year };
}

export const nameRules = matches(namePattern);
export const cityRules = matches(cityPattern);
export const streetNumberRules = matches(streetNumberPattern);
/**
 * A function, so that the limits are read when a form is built and not when the module loads.
 * Limits of 8 and 9 give `\d{8,9}`.
 */
export const phoneRules = (): ValidatorFn[] => {
  const { least, most } = phoneDigits();
  return matches(`\\d{${least},${most}}`);
};
export const jmbgRules = matches('\\d+');
export const otherNumberRules = matches('[a-zA-Z\\d ]+');

export const FinishRegistrationValidators = {
  /** Text "dd.MM.yyyy" of a player who may bet. */
  dateOfBirthValidator:
    (): ValidatorFn =>
    ({ value }) =>
      value && isAdult(fromDateText(String(value)), new Date(operatorNow()))
        ? null
        : { noDateOfBirthMatch: true },

  /** A street begins with a letter or digit and is more than a number. */
  streetNameValidator:
    (): ValidatorFn =>
    ({ value }) => {
      const street = String(value ?? '');
      // "12" fails because it converts to a number other than zero. "Bulevar 12" converts to NaN
      // and passes, and so does "0".
      return streetBeginning.test(street) && !Number(street) ? null : { errorStreetName: true };
    },
};
