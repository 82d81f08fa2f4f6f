import type { SportBlock } from '../../../shared/offer/offer-sort.service';

/** The blocks that are needed to show the first `count` rows. Closed blocks have no rows. */
export function cutBlocks(
  blocks: readonly SportBlock[],
  closedSports: ReadonlySet<string>,
  count: number,
): (SportBlock & { count: number })[] {
  const shown = [];
  let left = count;
  for (const { sport, matches } of blocks) {
    if (left === 0) break;
    const rows = closedSports.has(sport) ? [] : matches.slice(0, left);
    left -= rows.length;
    shown.push({ sport, matches: rows, count: matches.length });
  }
  return shown;
}
