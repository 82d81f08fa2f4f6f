import type { LiveResults, LiveStatistics } from '../../../platform/live/live-records';
import type { MatchResult } from '../../../platform/results/result-match';

/** What the scoreboards read: the final result of a match, or its running score. */
export type ShownResult = MatchResult & Pick<LiveResults, 'servingPlayer'>;

/** Adds what the first record does not know. A known score stays, whatever the second one says. */
export function fillIn<T extends Partial<MatchResult>>(
  result: T,
  more: Partial<MatchResult>,
): T & MatchResult {
  return {
    ...result,
    homeStat: addMissing(result.homeStat, more.homeStat),
    awayStat: addMissing(result.awayStat, more.awayStat),
  };
}

function addMissing(known: LiveStatistics = {}, more: LiveStatistics = {}): LiveStatistics {
  const missing = Object.entries(more).filter(([key]) => !((known[key] ?? -1) >= 0));
  return { ...known, ...Object.fromEntries(missing) };
}

/** The last score of a match is its final one when the operator has not told that yet. */
export function endResult<T extends MatchResult>(result: T): T {
  const final = ({ CURRENT_SCORE: score }: LiveStatistics): LiveStatistics =>
    score === undefined ? {} : { FULLTIME: score };
  return fillIn(result, { homeStat: final(result.homeStat), awayStat: final(result.awayStat) });
}
