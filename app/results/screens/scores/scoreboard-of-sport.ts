export type Scoreboard = 'sets' | 'halves' | 'periods' | 'decimal' | 'default';

const sports: Partial<Record<Scoreboard, string[]>> = {
  sets: ['T', 'V', 'VT', 'TT', 'SQ', 'SN'],
  halves: ['S', 'ES'],
  periods: ['B', 'FB', 'W', 'BB', 'BV', 'BD', 'H', 'BS'],
  decimal: ['SEL'],
};
const scoreboards = new Map(
  Object.entries(sports).flatMap(([board, keys]) => keys.map((key) => [key, board as Scoreboard])),
);

export function getScoreboard(sport: string): Scoreboard {
  return scoreboards.get(sport) ?? 'default';
}

/** The captions above the scores. Sports with sets or many periods have none. */
export function getScoreCaptions(sport: string): string[] {
  const scoreboard = getScoreboard(sport);
  if (scoreboard === 'decimal') return ['FT'];
  const hasHalves = sport === 'B' || scoreboard === 'halves' || scoreboard === 'default';
  return hasHalves ? ['HT', 'FT'] : [];
}
