import { toLocalDay } from '../../../platform/base/local-time';
import type { PrematchMatch } from '../../../platform/offer/offer-records';

/**
 * A match can come twice: with its league and with the group of that league, or in two groups. The later
 * record takes the place of an earlier one, unless the group of that one stands behind its own.
 */
export function removeDuplicates(matches: readonly PrematchMatch[]): PrematchMatch[] {
  const kept: PrematchMatch[] = [];
  const places = new Map<number, number[]>();
  for (const match of matches) {
    const own = places.get(match.id);
    const taken = own?.find((place) => kept[place].leagueGroupId <= match.leagueGroupId);
    if (taken !== undefined) kept[taken] = match;
    else if (own) own.push(kept.push(match) - 1);
    else places.set(match.id, [kept.push(match) - 1]);
  }
  return kept;
}

/** Lists draw so many rows at first, and as many more each time the player comes to their end. */
export const ROWS_PER_STEP = 50;

/** Whether a line with the date belongs above this match. */
export function beginsDay(match: PrematchMatch, former: PrematchMatch | undefined): boolean {
  return !former || toLocalDay(match.kickOffTime) !== toLocalDay(former.kickOffTime);
}

export function beginsLeague(match: PrematchMatch, former: PrematchMatch | undefined): boolean {
  return match.leagueName !== former?.leagueName;
}

/** A match that stands in two groups has two rows. */
export function rowKey({ id, leagueGroupId }: PrematchMatch): string {
  return `${id}_${leagueGroupId}`;
}
