import { compareNames } from '../../platform/base/page/compare-names';
import type { LiveMatchHeader } from '../../platform/live/live-records';
import type { PrematchMatch } from '../../platform/offer/offer-records';

export type Compare<T> = (one: T, other: T) => number;

/** The fields that the order of match lists depends on. */
export type OrderedMatch = Pick<PrematchMatch, 'leagueToken' | 'kickOffTime' | 'matchCode'>;

export interface OrderedResult extends OrderedMatch {
  /** "LIVE" while the match is running. */
  resultsType?: string;
}

export const compareTexts: Compare<string> = (one, other) =>
  Number(one > other) - Number(one < other);

/** Sorts by place, the smallest first. Items without a place, or with 0, come last. */
export function comparePlaces(one = 0, other = 0): number {
  return one && other ? one - other : Number(!one) - Number(!other);
}

/** Sorts items for which the condition is true before all others. */
export function compareFirst<T>(holds: (item: T) => boolean): Compare<T> {
  return (one, other) => Number(holds(other)) - Number(holds(one));
}

export const compareKickOffs: Compare<Pick<PrematchMatch, 'kickOffTime'>> = (one, other) =>
  // Some screens pass dates instead of milliseconds.
  Number(one.kickOffTime) - Number(other.kickOffTime);

export const compareCodes: Compare<Pick<PrematchMatch, 'matchCode'>> = (one, other) =>
  one.matchCode - other.matchCode;

/**
 * Sorts matches by their league, with numbers in the league tokens sorted by value. The leagues are
 * sorted first, because a thousand matches have only few of them.
 */
export function compareLeagues(matches: readonly OrderedMatch[]): Compare<OrderedMatch> {
  const tokens = [...new Set(matches.map(({ leagueToken }) => leagueToken))].sort(compareNames);
  const places = new Map(tokens.map((token, place) => [token, place]));
  const placeOf = ({ leagueToken }: OrderedMatch) => places.get(leagueToken) ?? tokens.length;
  return (one, other) => placeOf(one) - placeOf(other);
}

/**
 * Sorts matches by the place of their sport. When neither sport has a place, by its key. `undefined`
 * leaves matches of one sport in their order.
 */
export function compareLiveSports(
  one: LiveMatchHeader,
  other: LiveMatchHeader,
): number | undefined {
  if (one.sportSortValue === undefined && other.sportSortValue === undefined) {
    return compareTexts(one.sport, other.sport);
  }
  return (
    comparePlaces(one.sportSortValue, other.sportSortValue) ||
    compareTexts(one.sport, other.sport) ||
    undefined
  );
}
