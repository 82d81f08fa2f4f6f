import { isAdult, isRealDay } from '../../app/platform/account/birthday.ts';
import { hasJmbg, readJmbg } from '../../app/platform/account/jmbg.ts';
import { cityPattern, namePattern } from '../../app/platform/account/person-name.ts';
import type { PersonalData } from '../../app/platform/account/player-records.ts';
import type { Localised } from '../server/localised.ts';
import { isOpenCountry } from './countries.ts';

const texts = {
  missing: { sr: 'Ovo polje je obavezno.', en: 'This field is required.' },
  name: {
    sr: 'Samo slova latinice, a između njih razmak, crtica ili apostrof.',
    en: 'Latin letters only, with a space, hyphen or apostrophe between them.',
  },
  city: {
    sr: 'Samo slova latinice, a između njih razmak, crtica, tačka ili apostrof.',
    en: 'Latin letters only, with a space, hyphen, full stop or apostrophe between them.',
  },
  personalNumber: {
    sr: 'Broj nije ispravan. Proverite cifre.',
    en: 'This number is not right. Check its digits.',
  },
  underage: {
    sr: 'Nalog mogu da otvore samo punoletne osobe.',
    en: 'You must be 18 years old to have an account.',
  },
  country: {
    sr: 'Iz ove zemlje nije moguće otvoriti nalog.',
    en: 'An account cannot be opened from this country.',
  },
  phoneNumber: {
    sr: 'Broj telefona nije ispravan.',
    en: 'This telephone number is not right.',
  },
} satisfies Record<string, Localised>;

/** The text about a personal number that cannot exist, or null. The control digit is not judged. */
export function personalNumberFault(number: string, country: string): Localised | null {
  if (!hasJmbg(country)) {
    return /^[a-z\d ]{4,30}$/i.test(number) ? null : texts.personalNumber;
  }
  const read = /^\d{13}$/.test(number) ? readJmbg(number) : null;
  return read && read !== 'incorrect' && isRealDay(read.birthday) ? null : texts.personalNumber;
}

/** What is wrong with a player's personal data, by field. */
export function detailFaults(form: PersonalData, today: Date): Partial<Record<string, Localised>> {
  const faults: Partial<Record<string, Localised>> = {};
  const names = ['firstname', 'lastname', 'city', 'street', 'streetNumber'] as const;
  for (const name of names) if (!form[name].trim()) faults[name] = texts.missing;
  for (const name of ['firstname', 'lastname'] as const) {
    if (!faults[name] && !namePattern.test(form[name])) faults[name] = texts.name;
  }
  if (!faults['city'] && !cityPattern.test(form.city)) faults['city'] = texts.city;
  if (!isOpenCountry(form.country)) faults['country'] = texts.country;
  if (!/^\+\d{9,15}$/.test(form.phoneNumber)) faults['phoneNumber'] = texts.phoneNumber;
  const number = personalNumberFault(form.personalNumber, form.country);
  if (number) faults['personalNumber'] = number;
  const { birthYear: year, birthMonth: month, birthDay: day } = form;
  if (!year || !month || !day || !isRealDay({ year, month, day })) {
    faults['birthDate'] = texts.missing;
  } else if (!isAdult({ year, month, day }, today)) faults['birthDate'] = texts.underage;
  return faults;
}
