import { FormControl, FormGroup } from '@angular/forms';
import { AllSecureSavedCard } from './allsecure-saved-card';
import {
  cardInfoValidator,
  expirationDateValidator,
  twoDigitYearValidator,
  validMonthValidator,
} from './card-checks';
import { onlyNameSigns, withoutMarks } from './card-holder';

afterEach(() => vi.useRealTimers());

it.each([
  { card: '04/26', now: '2026-04-30T23:59', expired: false },
  { card: '04/26', now: '2026-05-01T00:00', expired: true },
  { card: '01/26', now: '2026-01-31T12:00', expired: false },
  { card: '01/26', now: '2026-02-01T00:00', expired: true },
  { card: '02/25', now: '2025-03-02T12:00', expired: false },
  { card: '02/25', now: '2025-03-03T00:00', expired: true },
  { card: '12/26', now: '2026-12-31T23:59', expired: false },
  { card: '/26', now: '2030-01-01T00:00', expired: false },
])('a card of $card at $now: expired $expired', ({ card, now, expired }) => {
  vi.useFakeTimers({ now: new Date(now) });
  const [month, year] = card.split('/');
  const group = new FormGroup({
    exp_month: new FormControl(month),
    exp_year: new FormControl(year),
  });

  expect(expirationDateValidator(group)).toEqual(expired ? { expired: true } : null);
});

it('knows which month, year and choice of a card it can take', () => {
  const taken = (check: typeof validMonthValidator, values: unknown[]) =>
    values.filter((value) => check(new FormControl(value)) === null);
  const saved = Object.assign(new AllSecureSavedCard(), { cardNumber: '411111••••••1111' });
  const isNew = new AllSecureSavedCard('new');

  expect(taken(validMonthValidator, ['', '0', '1', '12', '13'])).toEqual(['', '1', '12']);
  expect(taken(twoDigitYearValidator, ['6', '26', '2026'])).toEqual(['26']);
  expect(taken(cardInfoValidator, [null, new AllSecureSavedCard(), isNew, saved])).toEqual([
    isNew,
    saved,
  ]);
});

it('writes the holder as on cards', () => {
  expect(withoutMarks(onlyNameSigns('Đurđa1 Čović-Müller O’Żyła'))).toBe(
    "Djurdja Covic-Muller O'Zyla",
  );
  // The field refuses these letters.
  expect(onlyNameSigns('Ана Ilić 1')).toBe('Ана Ilić ');
});
