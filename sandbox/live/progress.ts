import type { LiveResults } from '../../app/platform/live/live-records.ts';
import { periodKeys } from '../../app/platform/live/period-keys.ts';
import type { Progress, Score } from '../offer/outcomes.ts';
import { halves, periods, sets } from './sport-rules.ts';

/** Until the end of a match, a small part counts as left, because something can still happen. */
const leastLeft = 0.02;

export function scoreOf(
  { homeStat, awayStat }: Pick<LiveResults, 'homeStat' | 'awayStat'>,
  ...keys: string[]
): Score {
  const sum = (statistics: LiveResults['homeStat']) =>
    keys.reduce((total, key) => total + Math.max(0, statistics[key] ?? 0), 0);
  return { home: sum(homeStat), away: sum(awayStat) };
}

/** Calculates from its results how far a match has come. */
export function progressOf(sport: string, results: LiveResults): Progress {
  const setsPlayed = periodKeys.filter((key) => key in results.homeStat);
  return {
    left: leftOf(sport, results),
    whole: scoreOf(results, 'CURRENT_SCORE'),
    first: scoreOf(results, ...firstPartOf(sport)),
    corners: scoreOf(results, 'FULLTIME_CORNERS'),
    cards: scoreOf(results, 'FULLTIME_YC', 'FULLTIME_RC'),
    sets: sport in sets || sport === 'T' ? setsPlayed.map((key) => scoreOf(results, key)) : [],
  };
}

/** The statistics that make up the score of the first half, period or set. */
function firstPartOf(sport: string): string[] {
  if (sport in halves) return ['FIRST_HALF'];
  return periodKeys.slice(0, sport in periods ? Math.floor(periods[sport].periods / 2) : 1);
}

function leftOf(sport: string, results: LiveResults): Progress['left'] {
  if (results.phase === 'NOT_STARTED') return { first: 1, second: 1 };
  const { played, first, whole } = playedOf(sport, results);
  const left = (from: number, to: number) =>
    Math.min(1, Math.max(played < to ? leastLeft : 0, (to - Math.max(from, played)) / (to - from)));
  return { first: left(0, first), second: Math.max(leastLeft, left(first, whole)) };
}

/**
 * In minutes or periods: how much has been played, and how long the first part and the whole match are.
 */
function playedOf(
  sport: string,
  { phase, currentMinute = 0, currentPhaseMinute = 1, remainingPeriodTime }: LiveResults,
): { played: number; first: number; whole: number } {
  if (sport in halves) {
    const { halfMinutes } = halves[sport];
    // A minute begins with what happens in it, but the first one is empty.
    const played = phase === 'PAUSE' ? halfMinutes : currentMinute > 1 ? currentMinute : 0;
    return { played, first: halfMinutes, whole: 2 * halfMinutes };
  }
  const rules = periods[sport];
  if (!rules) return { played: 0, first: 1, whole: 2 };
  const first = Math.floor(rules.periods / 2);
  const isPause = phase.endsWith('PAUSE');
  const period = periodKeys.indexOf(phase.replace('PAUSE', 'PERIOD'));
  const begun = period < 0 ? rules.periods : period + (isPause ? 1 : 0);
  const { periodSeconds } = rules;
  const left =
    (remainingPeriodTime ?? periodSeconds - (currentPhaseMinute - 1) * 60) / periodSeconds;
  // Extra time counts like the last minutes of the match.
  if (begun >= rules.periods) return { played: rules.periods - left, first, whole: rules.periods };
  const inPeriod = isPause ? 0 : 1 - left;
  return { played: begun + inPeriod, first, whole: rules.periods };
}
