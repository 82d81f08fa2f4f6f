import { toLocalDay } from '../../../platform/base/figures/local-time';
import type { PrematchMatch } from '../../../platform/offer/offer-records';

/**
 * The operator can send a match twice: with its league and with its league group, or in two groups. The
 * later record replaces the earlier one in its place. Only when the later record belongs to a group with
 * a lower id are both kept.
 */
export function removeDuplicates(matches: readonly PrematchMatch[]): PrematchMatch[] {
  if (new Set(matches.map(({ id }) => id)).size === matches.length) return [...matches];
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

/** Number of rows that a list draws at first, and adds each time the player comes to its end. */
export const ROWS_PER_STEP = 50;

/** Whether a line with the date belongs above this match. */
export function beginsDay(match: PrematchMatch, former: PrematchMatch | undefined): boolean {
  return !former || toLocalDay(match.kickOffTime) !== toLocalDay(former.kickOffTime);
}

export function beginsLeague(match: PrematchMatch, former: PrematchMatch | undefined): boolean {
  return match.leagueName !== former?.leagueName;
}

/** A match that is listed in two groups has two rows, so its id alone is no unique key. */
export function rowKey({ id, leagueGroupId }: PrematchMatch): string {
  return `${id}_${leagueGroupId}`;
}
