import { randomInt } from 'node:crypto';
import type { Play } from './play.ts';
import { spinMs } from './slot.ts';

const reels = 5;
/** The middle one first. */
const rows = [1, 0, 2];
/** The first ones that the page of the game knows. */
const symbols = 7;

/** So many equal symbols from the left: how many times a line pays its part of the stake. */
const pays: Record<number, number> = { 3: 20, 4: 100, 5: 850 };

/** For each reel the row that counts. */
type Line = number[];

/** How sharply a line turns on the second reel. */
const bendOf = ([first, second, third]: Line): number => Math.abs(first - 2 * second + third);
/** All ways over the first three reels, the straightest first. */
const beginnings = rows
  .flatMap((first) => rows.flatMap((second) => rows.map((third) => [first, second, third])))
  .sort((one, other) => bendOf(one) - bendOf(other));
/**
 * All lines through the reels. A win begins on the left, so the first 27 differ there, and no two of them always win
 * together. They end as they have begun.
 */
const allLines: Line[] = [0, 1, 2].flatMap((fourth) =>
  [0, 1, 2].flatMap((fifth) =>
    beginnings.map(([first, second, third]) => [
      first,
      second,
      third,
      (second + fourth) % 3,
      (first + fifth) % 3,
    ]),
  ),
);

/** The part of each line that wins. `grid` has the reels from left to right. */
export function findHits(grid: number[][], lineCount: number): Line[] {
  return allLines
    .slice(0, lineCount)
    .map((line) => {
      const end = line.findIndex((row, reel) => grid[reel][row] !== grid[0][line[0]]);
      return end < 0 ? line : line.slice(0, end);
    })
    .filter(({ length }) => length in pays);
}

/** A slot whose lines share the stake. A player gets back about 95 of 100 in the long run. */
export const lineSlot = (lineCount: number): Play => ({
  page: 'slot',
  facts: { pays, lines: lineCount },
  draw({ stake, choice }) {
    const grid = Array.from({ length: reels }, () => rows.map(() => randomInt(symbols)));
    const hits = findHits(grid, lineCount);
    const times = hits.reduce((sum, { length }) => sum + pays[length], 0);
    return {
      win: Math.floor((stake * times) / lineCount),
      outcome: { grid, hits },
      showMs: spinMs(choice),
    };
  },
});
