/** The operator writes the bonus table as "3:5#5:10". */
export function readBonusTable(value: unknown): Map<number, number> {
  if (typeof value !== 'string' || value === '') return new Map();
  return new Map(value.split('#').map((row) => row.split(':').map(Number) as [number, number]));
}

/** Kind of jackpot → place of its slide among the banners. A kind that is missing has no slide. */
export type JackpotBannerOrder = Partial<Record<string, number>>;

/** Reads the places of the jackpot slides from a text such as "EGT:10#BONUS:20". */
export function parseJackpotBannerOrder(text: unknown): JackpotBannerOrder {
  if (typeof text !== 'string' || text === '') return {};
  const entries = text.split('#').map((entry) => entry.split(':'));
  return Object.fromEntries(entries.map(([kind, order]) => [kind, Number(order)]));
}
