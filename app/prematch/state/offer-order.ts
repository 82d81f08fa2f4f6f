import type { LiveMatchHeader } from '../../platform/live/live-records';
import type { PrematchMatch } from '../../platform/offer/offer-records';

export type Compare<T> = (one: T, other: T) => number;

/** What the order of match lists depends on. */
export type OrderedMatch = Pick<PrematchMatch, 'leagueToken' | 'kickOffTime' | 'matchCode'>;

export interface OrderedResult extends OrderedMatch {
  /** "LIVE" while the match runs. */
  resultsType?: string;
}

/** Numbers inside a text count as numbers; case and accents do not count. */
const collator = new Intl.Collator(undefined, { numeric: true, sensitivity: 'base' });
const compareNaturally: Compare<string> = (one, other) => collator.compare(one, other);

export const compareTexts: Compare<string> = (one, other) =>
  Number(one > other) - Number(one < other);

/** Smaller first. Without a place, or with 0, at the end. */
export function comparePlaces(one = 0, other = 0): number {
  return one && other ? one - other : Number(!one) - Number(!other);
}

/** Those for which it holds come first. */
export function compareFirst<T>(holds: (item: T) => boolean): Compare<T> {
  return (one, other) => Number(holds(other)) - Number(holds(one));
}

export const compareKickOffs: Compare<Pick<PrematchMatch, 'kickOffTime'>> = (one, other) =>
  // Some screens hold dates in place of milliseconds.
  Number(one.kickOffTime) - Number(other.kickOffTime);

export const compareCodes: Compare<Pick<PrematchMatch, 'matchCode'>> = (one, other) =>
  one.matchCode - other.matchCode;

/** By the league tokens in natural order. A list of a thousand matches has few leagues: each is compared once. */
export function compareLeagues(matches: readonly OrderedMatch[]): Compare<OrderedMatch> {
  const tokens = [...new Set(matches.map(({ leagueToken }) => leagueToken))].sort(compareNaturally);
  const places = new Map(tokens.map((token, place) => [token, place]));
  const placeOf = ({ leagueToken }: OrderedMatch) => places.get(leagueToken) ?? tokens.length;
  return (one, other) => placeOf(one) - placeOf(other);
}

/** By sport; without places the sport keys decide, and the matches of one sport stay as they came. */
export function compareLiveSports(
  one: LiveMatchHeader,
  other: LiveMatchHeader,
): number | undefined {
  if (one.sportSortValue === undefined && other.sportSortValue === undefined) {
    return compareTexts(one.sport, other.sport);
  }
  return comparePlaces(one.sportSortValue, other.sportSortValue) || undefined;
}
