import { randomInt } from 'node:crypto';
import { flag, optional } from '../../server/fields.ts';
import type { Play } from './play.ts';

const reels = 5;
const rows = 3;
const symbols = 9;

/** So many equal symbols from the left on the middle row: how often they come in 10,000, and what they pay. */
const lines = [
  { length: 5, chance: 7, pays: 250 },
  { length: 4, chance: 120, pays: 20 },
  { length: 3, chance: 1350, pays: 4 },
];

/** How long the reels turn. */
export const spinMs = (choice: unknown = {}): number =>
  optional(flag, choice, 'turbo') ? 150 : 900;

/** Five reels with one line. A player gets back about 95 of 100 in the long run. */
export const slot: Play = {
  page: 'slot',
  facts: { pays: Object.fromEntries(lines.map(({ length, pays }) => [length, pays])) },
  draw({ stake, choice }) {
    let ball = randomInt(10_000);
    const line = lines.find(({ chance }) => (ball -= chance) < 0);
    const grid = Array.from({ length: reels }, () =>
      Array.from({ length: rows }, () => randomInt(symbols)),
    );
    const length = line?.length ?? randomInt(1, 3);
    const [first] = grid[0].slice(1);
    for (let reel = 0; reel < length; reel++) grid[reel][1] = first;
    // The next symbol ends the line.
    if (length < reels) grid[length][1] = (first + 1 + randomInt(symbols - 1)) % symbols;
    return {
      win: stake * (line?.pays ?? 0),
      outcome: { grid, hits: line ? [Array.from({ length }, () => 1)] : [] },
      showMs: spinMs(choice),
    };
  },
};
