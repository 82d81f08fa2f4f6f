import { SelfExcludePeriodType } from '../../platform/account/self-exclusion';
import { ChosenDate, getDaysInMonth, getSelfExclusionDate } from './exclusion-end';

const { Hour, Day, Month, Permanent, Date: OwnDate } = SelfExcludePeriodType;
const at = (text: string) => new Date(text);

it.each<[string, ChosenDate, number]>([
  ['without a month', {}, 31],
  ['February of an open year', { month: 1 }, 29],
  ['February 2027', { month: 1, year: 2027 }, 28],
  ['February 2028', { month: 1, year: 2028 }, 29],
  ['April of an open year', { month: 3 }, 30],
])('offers the days of %s', (_, date, days) => {
  expect(getDaysInMonth(date)).toBe(days);
});

it.each([
  { period: 12, type: Hour, now: '2026-10-17T20:15', end: '2026-10-18T08:15' },
  { period: 7, type: Day, now: '2026-12-27T20:15', end: '2027-01-03T20:15' },
  { period: 2, type: Month, now: '2026-12-31T20:15', end: '2027-03-03T20:15' },
  { period: null, type: OwnDate, now: '2026-10-17T20:15', end: '2026-10-18T00:00' },
])('$period $type from $now lasts until $end', ({ period, type, now, end }) => {
  const tomorrow = { day: 18, month: 9, year: 2026 };
  const option = { period, type, label: '' };
  expect(getSelfExclusionDate(option, tomorrow, at(now))).toEqual(at(end));
});

it('has no end when it is permanent', () => {
  expect(getSelfExclusionDate({ period: null, type: Permanent, label: '' }, {})).toBeNull();
});
