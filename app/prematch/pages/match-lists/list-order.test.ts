import type { PrematchMatch } from '../../../platform/offer/offer-records';
import { beginsDay, removeDuplicates } from './list-order';

/** "7:3#2" is match 7 in league group 3, version 2. */
function read(records: string): PrematchMatch[] {
  return records
    .split(' ')
    .map((record) => record.split(/[:#]/).map(Number))
    .map(([id, leagueGroupId, tmstmp = 1]) => ({ id, leagueGroupId, tmstmp }) as PrematchMatch);
}
const write = (matches: PrematchMatch[]) =>
  matches.map(({ id, leagueGroupId, tmstmp }) => `${id}:${leagueGroupId}#${tmstmp}`).join(' ');

it.each([
  { name: 'a match that came twice', records: '1:3#1 2:3#1 1:3#2', shown: '1:3#2 2:3#1' },
  { name: 'a match that came three times', records: '1:3#1 1:3#2 1:3#3', shown: '1:3#3' },
  { name: 'the higher of two groups', records: '1:3#1 2:3#1 1:5#1', shown: '1:5#1 2:3#1' },
  { name: 'both groups, the higher one first', records: '1:5#1 1:3#1', shown: '1:5#1 1:3#1' },
])('the list shows $name', ({ records, shown }) => {
  expect(write(removeDuplicates(read(records)))).toBe(shown);
});

it('a line with the date stands above the first match of each day', () => {
  const at = (day: number, hour: number) =>
    ({ kickOffTime: new Date(2026, 9, day, hour).getTime() }) as PrematchMatch;
  const matches = [at(17, 12), at(17, 23), at(18, 0), at(25, 0)];
  expect(matches.filter((match, place) => beginsDay(match, matches[place - 1]))).toEqual([
    matches[0],
    matches[2],
    matches[3],
  ]);
});
