import type { PlayedRound } from '../account/ledger.ts';

const countedRounds = 50;

export interface Score {
  /** Account number. */
  code: string;
  points: number;
  /** With equal points, whoever had them first is ahead. */
  since: number;
}

/**
 * What a player has reached with his rounds in the games of a tournament. Each one earns its win divided by its
 * stake, and the best fifty are added up.
 */
export function scoreOf(code: string, rounds: PlayedRound[]): Score {
  const best = rounds
    .map(({ stake, win, time }) => ({ hundredths: Math.round((100 * win) / stake), time }))
    .filter(({ hundredths }) => hundredths > 0)
    .sort((one, other) => other.hundredths - one.hundredths || one.time - other.time)
    .slice(0, countedRounds);
  return {
    code,
    points: best.reduce((sum, { hundredths }) => sum + hundredths, 0) / 100,
    since: Math.max(0, ...best.map(({ time }) => time)),
  };
}
