/*
 * Exercises the form model without a component: how country, personal number, birthday and gender
 * act on each other, and how the operator's record merges with what was typed. Telephone numbers
 * are followed from the full form to the field and back.
 */
import { of } from 'rxjs';
import type { UserDetails } from '../../platform/account/player-records';
import { GlobalConfig } from '../../platform/base/configuration/global-config';
import { FinishRegistrationForm } from './finish-registration-form';

/**
 * The check of the personal number always passes at once, so what the tests see comes from the
 * form's own rules.
 */
const openForm = () => new FinishRegistrationForm(() => () => of(null));

it.each([
  {
    from: 'RS',
    to: 'ME',
    name: 'keeps a number that is of the same kind',
    number: '0509988715033',
  },
  { from: 'RS', to: 'DE', name: 'empties a number that only the first country has', number: '' },
])('another country $name', ({ from, to, number }) => {
  const form = openForm();
  form.chooseCountry(from);
  form.fields.personalNumber.setValue('0509988715033');
  form.chooseCity('Apatin');
  // The number begins with 0509988, which gives the 5th of September 1988.
  expect(form.read()).toMatchObject({ birthYear: 1988, birthMonth: 9, birthDay: 5, gender: 'F' });

  form.chooseCountry(to);

  expect(form.fields.personalNumber.value).toBe(number);
  // An emptied number makes the right side '' as well, so the birthday has to go together with it.
  expect(form.fields.dateOfBirth.value).toBe(number && '05.09.1988');
  expect(form.fields.city.value).toBe('');
});

it('sends back the record of the player, and invents nothing', () => {
  const form = openForm();
  form.fields.firstname.setValue('Mila');
  const entered = form.read();
  for (const answer of ['politician', 'referralUserCode', 'emailNotification', 'password']) {
    expect(entered).not.toHaveProperty(answer);
  }

  // The empty first name must not wipe out 'Mila', while `emailNotification: false` has to come
  // back although it is falsy.
  const record = { firstname: '', emailNotification: false, nickname: 'mila', politician: true };
  form.fillIn(record as unknown as UserDetails);

  expect(form.read()).toEqual({ ...record, ...entered });
});

it('reads birthday and gender from a number that was there before its country', () => {
  const form = openForm();
  form.fields.personalNumber.setValue('0509988715033');
  expect(form.fields.dateOfBirth.value).toBe('');

  // Setting the country makes the form read the number again, as the number itself does not change
  // any more.
  form.suggestCountry('RS');

  expect(form.fields.dateOfBirth.value).toBe('05.09.1988');
  expect(form.fields.gender.value).toBe('F');
});

it.each([
  { prefix: '+44', digits: '9-10', phoneNumber: '+447700900123', typed: '447700900123' },
  { prefix: '+45', digits: '8', phoneNumber: '+4532123456', typed: '4532123456' },
])('takes the telephone numbers of $prefix', ({ prefix, digits, phoneNumber, typed }) => {
  // Prefix and digits are read when the form is created, so they must be set before `openForm`.
  GlobalConfig.icParams = { telephonePrefix: prefix, telephoneDigits: digits };
  const form = openForm();
  const field = form.fields.phoneNumber;
  form.fillIn({ phoneNumber } as UserDetails);
  expect(field.valid).toBe(true);

  const input = Object.assign(document.createElement('input'), { value: typed });
  field.setValue(typed);
  // For +44 the typed 447700900123 becomes 7700900123, which has ten digits and fits 9-10. `read`
  // puts the prefix back in front.
  form.tidyPhoneNumber(input);
  expect(field.valid).toBe(true);
  expect(form.read().phoneNumber).toBe(phoneNumber);
  // One more digit makes eleven for +44 and nine for +45, each just above the limit.
  field.setValue(`${field.value}0`);
  expect(field.valid).toBe(false);
  GlobalConfig.icParams = {};
});
