import type { PrematchMatch } from '../../../platform/offer/offer-records';
import { cutBlocks } from './cut-blocks';

/**
 * For each visible heading, the number of rows below it. `sizes` is the number of matches of each sport.
 */
function rows(sizes: Record<string, number>, count: number, ...closed: string[]): unknown {
  const blocks = Object.entries(sizes).map(([sport, size]) => ({
    sport,
    matches: Array<PrematchMatch>(size),
  }));
  return cutBlocks(blocks, new Set(closed), count).map(({ sport, matches }) => [
    sport,
    matches.length,
  ]);
}

it.each([
  {
    name: 'fills the page with the next sport',
    sizes: { S: 5, T: 30 },
    count: 20,
    shown: [
      ['S', 5],
      ['T', 15],
    ],
  },
  { name: 'shows no heading without a row', sizes: { S: 20, T: 5 }, count: 20, shown: [['S', 20]] },
  {
    name: 'goes on where it was',
    sizes: { S: 30, T: 30 },
    count: 40,
    shown: [
      ['S', 30],
      ['T', 10],
    ],
  },
  {
    name: 'ends with the last match',
    sizes: { S: 5, T: 3 },
    count: 40,
    shown: [
      ['S', 5],
      ['T', 3],
    ],
  },
  {
    name: 'gives the rows of a closed sport to the next',
    sizes: { S: 50, T: 30 },
    count: 20,
    closed: 'S',
    shown: [
      ['S', 0],
      ['T', 20],
    ],
  },
])('$name', ({ sizes, count, closed, shown }) => {
  expect(rows(sizes, count, closed ?? '')).toEqual(shown);
});
