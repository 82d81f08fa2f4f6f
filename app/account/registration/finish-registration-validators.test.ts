/*
 * Runs each rule set against texts that must pass and texts that must fail. The rules are tried on
 * bare form controls, so neither the form model nor a component takes part.
 */
import { FormControl, type ValidatorFn } from '@angular/forms';
import * as rules from './finish-registration-validators';

const street = rules.FinishRegistrationValidators.streetNameValidator();

it.each<[string, ValidatorFn | ValidatorFn[], string[], string[]]>([
  [
    'the name of a person',
    rules.nameRules,
    [
      'Đorđe',
      'Ana ',
      'Kostić Ilić',
      'Petrović-Njegoš',
      'Müller',
      "O'Brien",
      'O’Brien',
      'Zoe\u0308',
    ],
    ['', ' ', 'Ana2', '-Ana', 'Ana-', 'Ана', 'St. Ana'],
  ],
  ['a city', rules.cityRules, ['St. Gallen', 'Łódź', 'Novi Sad'], ['', '.', 'Bor 2']],
  [
    'a street',
    street,
    ['0', 'Bulevar 12', 'Njegoševa 5/2', '7. jula', 'Übersteig', 'Łódzka'],
    ['', ' ', '12', '-A'],
  ],
  ['a house number', rules.streetNumberRules, ['12', '12 a', '12/3', '5a', 'bb'], ['', ' ', '/3']],
  [
    'a phone number',
    rules.phoneRules(),
    ['64123456', '641234567'],
    ['6412345', '6412345678', 'a4123456'],
  ],
  ['a JMBG', rules.jmbgRules, ['0101990710006'], ['', '01a']],
  ['another personal number', rules.otherNumberRules, ['L01X 00T47'], ['', 'L-1']],
])('%s', (_, validators, right, wrong) => {
  // The filter keeps the order, so one comparison proves both halves: a rejected right value would
  // be absent from the list, and an accepted wrong one would be left over at its end.
  const passing = [...right, ...wrong].filter((value) => new FormControl(value, validators).valid);
  expect(passing).toEqual(right);
});
