import { readTypedLimit } from './typed-limit';

it.each([
  ['100', '100'],
  ['1500.75', '1500'],
  [' 0200. ', '200'],
  ['', 'global.limits'],
  ['  ', 'global.limits'],
  ['1,5', 'global.limits_numeric'],
  ['abc', 'global.limits_numeric'],
  ['.', 'global.limits_numeric'],
  // Fifteen hundred or one and a half? A limit of 1 would stay for days.
  ['1.500', 'global.limits_numeric'],
  ['0', 'global.limits_zero'],
  ['0.5', 'global.limits_zero'],
  ['-5', 'global.limits_zero'],
])('reads "%s" as %s', (typed, meaning) => {
  expect(Object.values(readTypedLimit(typed))).toEqual([meaning]);
});
