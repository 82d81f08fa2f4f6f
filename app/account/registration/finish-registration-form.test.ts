import { of } from 'rxjs';
import type { UserDetails } from '../../platform/account/player-records';
import { FinishRegistrationForm } from './finish-registration-form';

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
  expect(form.read()).toMatchObject({ birthYear: 1988, birthMonth: 9, birthDay: 5, gender: 'F' });

  form.chooseCountry(to);

  expect(form.fields.personalNumber.value).toBe(number);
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

  const record = { firstname: '', emailNotification: false, nickname: 'mila', politician: true };
  form.fillIn(record as unknown as UserDetails);

  expect(form.read()).toEqual({ ...record, ...entered });
});

it('reads birthday and gender from a number that was there before its country', () => {
  const form = openForm();
  form.fields.personalNumber.setValue('0509988715033');
  expect(form.fields.dateOfBirth.value).toBe('');

  form.suggestCountry('RS');

  expect(form.fields.dateOfBirth.value).toBe('05.09.1988');
  expect(form.fields.gender.value).toBe('F');
});
