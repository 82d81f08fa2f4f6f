import { toNationalNumber } from './phone-number';

it.each([
  ['64 123 4567', '641234567'],
  ['064/123-45-67', '641234567'],
  ['+381 (0)64 1234567', '641234567'],
  ['00381641234567', '641234567'],
  ['381641234567', '641234567'],
  ['381234567', '381234567'],
  ['+4917012345', '+4917012345'],
  ['64l234567', '64l234567'],
])('takes "%s" for %s, however it arrives', (text, number) => {
  expect(toNationalNumber(text, '+381')).toBe(number);
  // The field drops what does not belong there after each key.
  const typed = [...text].reduce((field, sign) => toNationalNumber(field + sign, '+381'), '');
  expect(typed).toBe(number);
});
