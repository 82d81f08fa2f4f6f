/*
 * Checks the split into days, hours, minutes and seconds, and the borders around the end.
 */
import { timeLeft } from './time-left';

const now = Date.UTC(2026, 9, 17);
const hour = 3_600_000;

// 9999 ms show as 09, since fractions of a second are dropped.
it.each([
  { end: now + (5 * 24 + 3) * hour + 7 * 60_000 + 9999, shown: '05:03:07:09' },
  { end: now + 123 * 24 * hour, shown: '123:00:00:00' },
  { end: now, shown: '00:00:00:00' },
  { end: now - 1, shown: '--:--:--:--' },
  { end: undefined, shown: '--:--:--:--' },
])('the time left until $end is $shown', ({ end, shown }) => {
  expect(timeLeft(end, now).join(':')).toBe(shown);
});
