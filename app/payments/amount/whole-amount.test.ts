import { wholeAmount } from './whole-amount';

it.each([
  ['1234.50', '1235'],
  ['1234.49', '1234'],
  ['500.00', '500'],
  // Rounding must not lift an amount over the limit.
  ['499.99', ''],
  ['20000.00', '20000'],
  ['20000.01', ''],
  ['0.00', ''],
  ['', ''],
  [undefined, ''],
])('of %s, with limits of 500 and 20000, is "%s"', (typed, whole) => {
  expect(wholeAmount(typed, 500, 20_000)).toBe(whole);
});

it('is never zero, and none at all without limits', () => {
  expect(wholeAmount('0.00', 0, 1000)).toBe('');
  expect(wholeAmount('100.00', 0, 0)).toBe('');
});
