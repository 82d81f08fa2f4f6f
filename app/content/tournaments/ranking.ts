import type { RankingRow } from '../../platform/casino/tournament';

/** So many rows a ranking has at least. More of them are shown only on request. */
export const SHORT_RANKING = 10;

/** Fills a short ranking with empty rows. */
export function fillRanking(ranking: RankingRow[]): RankingRow[] {
  const missing = Math.max(SHORT_RANKING - ranking.length, 0);
  const empty = { displayName: '--', displayUserCode: '--', points: '--', giftName: '--' } as const;
  return [
    ...ranking,
    ...Array.from({ length: missing }, (_, index) => ({
      ...empty,
      position: ranking.length + index + 1,
    })),
  ];
}
