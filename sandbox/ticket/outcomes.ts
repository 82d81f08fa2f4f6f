import { periodKeys } from '../../app/platform/live/period-keys.ts';
import { PickResult } from '../../app/platform/ticket/ticket-arithmetic.ts';
import type { Play } from '../live/course.ts';
import { without } from '../live/live-forecast.ts';
import { progressOf, scoreOf } from '../live/progress.ts';
import { periods } from '../live/sport-rules.ts';
import { forecast, plain } from '../offer/forecast.ts';
import type { Lines } from '../offer/markets.ts';
import type { Counted, Forecast, LiveCounted, Outcome, Score } from '../offer/outcomes.ts';
import { offeredSports } from '../offer/sports.ts';
import { seededRandom } from '../server/random.ts';
import { marketOf } from './pick-words.ts';

/** The result of a match, for each thing that markets count. */
export interface Outcomes extends Record<Counted, Outcome> {
  /**
   * The scoring side of each goal in order, and the points of each set. Picks on what was
   * still to come need them.
   */
  goals?: Play['goals'];
  sets?: Score[];
}

const nil: Score = { home: 0, away: 0 };

/**
 * The result from the final score and the score of the first half. It is used for
 * everything that is counted.
 */
export function outcomesOfScores(whole: Score, first = { home: 0, away: 0 }): Outcomes {
  const second = { home: whole.home - first.home, away: whole.away - first.away };
  const match = { whole, first, second, points: whole };
  return { whole: match, halves: match, corners: match, cards: match };
}

export function outcomesOf(sport: string, { results, goals }: Play): Outcomes {
  const { whole, first, corners, cards, sets } = progressOf(sport, results);
  const isInSets = sets.length > 0;
  // Extra time counts for the whole match only.
  const extra = scoreOf(results, ...periodKeys.slice(periods[sport]?.periods ?? Infinity));
  const second = isInSets ? scoreOf(results, periodKeys[1]) : without(without(whole, first), extra);
  const points = isInSets ? scoreOf(results, ...periodKeys) : whole;
  const match = { whole, first, second, points };
  return { whole: match, halves: match, corners: plain(corners), cards: plain(cards), goals, sets };
}

/**
 * A random result for matches that are not simulated. It follows the chances and is always
 * the same for one match.
 */
export function drawOutcomes(sport: string, matchId: number, lead = 0): Outcomes {
  const random = seededRandom(matchId);
  const forecasts = forecast(offeredSports[sport].scoring, { lead, pace: 1 });
  const match = draw(forecasts.halves, random());
  const counted = (of: Forecast) => (of.outcomes.length > 0 ? draw(of, random()) : match);
  return {
    whole: match,
    halves: match,
    corners: counted(forecasts.corners),
    cards: counted(forecasts.cards),
  };
}

function draw({ outcomes, chances }: Forecast, chance: number): Outcome {
  let place = 0;
  while (place < outcomes.length - 1 && chance >= chances[place]) chance -= chances[place++];
  return outcomes[place];
}

export function judge(
  sport: string,
  tipType: number,
  specialValue: string | undefined,
  outcomes: Outcomes,
  since?: Score,
): PickResult {
  const { number, picks, lines, counted } = marketOf(sport, tipType)!;
  const line = lines && specialValue ? lineOf(lines, specialValue) : 0;
  const wins = picks[tipType - number].wins(outcomeOf(counted, outcomes, since), line);
  if (wins === undefined) return PickResult.cancelled;
  return wins ? PickResult.won : PickResult.lost;
}

/** Whether only goals or sets after the purchase count for such a pick. */
export function countsFromPurchase(sport: string, tipType: number): boolean {
  return ['rest', 'part', 'next'].includes(marketOf(sport, tipType)!.counted);
}

/** `since` is the score at the purchase of the pick. Goals or sets before it do not count. */
function outcomeOf(counted: LiveCounted, outcomes: Outcomes, since = nil): Outcome {
  const { whole, goals = [], sets = [] } = outcomes;
  const begun = since.home + since.away;
  if (counted === 'rest') return plain(without(whole.whole, since));
  if (counted === 'part') return plain(sets[begun] ?? nil);
  if (counted !== 'next') return outcomes[counted];
  return plain({ ...nil, ...(begun < goals.length && { [goals[begun]]: 1 }) });
}

function lineOf({ values, write }: Lines, specialValue: string): number {
  const listed = Array.isArray(values) ? values : [];
  return listed.find((value) => write(value) === specialValue) ?? Number(specialValue);
}
