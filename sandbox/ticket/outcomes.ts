import type { LiveResults } from '../../app/platform/live/live-records.ts';
import { periodKeys } from '../../app/platform/live/period-keys.ts';
import { PickResult } from '../../app/platform/ticket/ticket-arithmetic.ts';
import { sets } from '../live/sport-rules.ts';
import { forecast } from '../offer/forecast.ts';
import type { Lines } from '../offer/markets.ts';
import type { Counted, Forecast, Outcome, Score } from '../offer/outcomes.ts';
import { offeredSports } from '../offer/sports.ts';
import { seededRandom } from '../server/random.ts';
import { marketOf } from './pick-words.ts';

/** How a match has ended, for each thing that markets count. */
export type Outcomes = Record<Counted, Outcome>;

const plain = (whole: Score): Outcome => ({ whole, first: whole, second: whole, points: whole });

/** From the final score and that of the first half, the same for whatever is counted. */
export function outcomesOfScores(whole: Score, first = { home: 0, away: 0 }): Outcomes {
  const second = { home: whole.home - first.home, away: whole.away - first.away };
  const match = { whole, first, second, points: whole };
  return { whole: match, halves: match, corners: match, cards: match };
}

export function outcomesOf(sport: string, results: LiveResults): Outcomes {
  const score = (...keys: string[]): Score => ({
    home: keys.reduce((sum, key) => sum + (results.homeStat[key] ?? 0), 0),
    away: keys.reduce((sum, key) => sum + (results.awayStat[key] ?? 0), 0),
  });
  const whole = score('CURRENT_SCORE');
  const isInSets = sport in sets || sport === 'T';
  const first = score('FIRST_HALF' in results.homeStat ? 'FIRST_HALF' : periodKeys[0]);
  const second = isInSets
    ? score(periodKeys[1])
    : { home: whole.home - first.home, away: whole.away - first.away };
  const points = isInSets ? score(...periodKeys) : whole;
  const match = { whole, first, second, points };
  return {
    whole: match,
    halves: match,
    corners: plain(score('FULLTIME_CORNERS')),
    cards: plain(score('FULLTIME_YC', 'FULLTIME_RC')),
  };
}

/** For matches that nobody follows: as likely as the odds say, and always the same for one match. */
export function drawOutcomes(sport: string, matchId: number): Outcomes {
  const random = seededRandom(matchId);
  const forecasts = forecast(offeredSports[sport].scoring, { lead: 0, pace: 1 });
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
): PickResult {
  const { number, picks, lines, counted } = marketOf(sport, tipType)!;
  const line = lines && specialValue ? lineOf(lines, specialValue) : 0;
  const wins = picks[tipType - number].wins(outcomes[counted], line);
  if (wins === undefined) return PickResult.cancelled;
  return wins ? PickResult.won : PickResult.lost;
}

function lineOf({ values, write }: Lines, specialValue: string): number {
  const listed = Array.isArray(values) ? values : [];
  return listed.find((value) => write(value) === specialValue) ?? Number(specialValue);
}
