import type { LiveMatchHeader } from '../../../platform/live/live-records';

/** Matches under one heading: a league, or the favourites of a sport. */
export interface LiveGroup {
  key: string;
  isFavorites: boolean;
  matches: LiveMatchHeader[];
}

export interface LiveBlock {
  sport: string;
  /** All matches of the sport, also those whose rows are not drawn yet. */
  count: number;
  groups: LiveGroup[];
}

interface Options {
  /** How many rows are drawn. */
  window: number;
  /** On the phone the player's favourites stand together at the top of their sport. */
  isFavorite: (match: LiveMatchHeader) => boolean;
  isOpen: (sport: string) => boolean;
}

/**
 * Cuts an ordered list into its sports and leagues. The rows of a closed sport do not
 * count towards `window`.
 */
export function toLiveBlocks(
  matches: LiveMatchHeader[],
  { window, isFavorite, isOpen }: Options,
): LiveBlock[] {
  const blocks: LiveBlock[] = [];
  let left = window;
  for (const match of matches) {
    let block = blocks.at(-1);
    if (block?.sport !== match.sport) {
      if (left <= 0) break;
      block = { sport: match.sport, count: 0, groups: [] };
      blocks.push(block);
    }
    block.count++;
    if (!isOpen(match.sport) || left-- <= 0) continue;
    const isFavorites = isFavorite(match);
    const group = block.groups.at(-1);
    const belongsHere = isFavorites
      ? group?.isFavorites
      : group && !group.isFavorites && group.matches[0].leagueId === match.leagueId;
    if (belongsHere) group!.matches.push(match);
    else {
      // The same league can appear again further down, so its id alone is no unique key.
      const key = `${isFavorites || match.leagueId} ${match.matchCode}`;
      block.groups.push({ key, isFavorites, matches: [match] });
    }
  }
  return blocks;
}
