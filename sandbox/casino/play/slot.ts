import { randomInt } from 'node:crypto';
import type { Play } from './play.ts';

const reels = 5;
const rows = 3;
const symbols = 9;

/** The stake is multiplied by this for so many equal symbols from the left, on the middle row. */
const pays: Record<number, number> = { 3: 4, 4: 20, 5: 250 };

/** Five reels with one line. A player gets back about 95 of 100 in the long run. */
export const slot: Play = {
  page: 'slot',
  facts: { pays },
  draw({ stake }) {
    const grid = Array.from({ length: reels }, () =>
      Array.from({ length: rows }, () => randomInt(symbols)),
    );
    // Without this help, a line would be too rare to be fun.
    const length = randomInt(1000) < 155 ? 3 + Number(randomInt(14) === 0) : 0;
    const line = randomInt(symbols);
    for (let reel = 0; reel < length; reel++) grid[reel][1] = line;
    const first = grid[0][1];
    const equal = grid.findIndex((reel) => reel[1] !== first);
    const count = equal === -1 ? reels : equal;
    return { win: stake * (pays[count] ?? 0), outcome: { grid, line: pays[count] ? count : 0 } };
  },
};
