import { type ResultKind, sportOf } from '../../../platform/live/sports';

export const getScoreboard = (sport: string): ResultKind => sportOf(sport).results ?? 'default';

const captions: Record<ResultKind, string[]> = {
  sets: [],
  halves: ['HT', 'FT'],
  periods: [],
  decimal: ['FT'],
  default: ['HT', 'FT'],
};

/** The captions above the scores. Sports with sets or many periods have none. */
export const getScoreCaptions = (sport: string): string[] =>
  sportOf(sport).hasHalfInResults ? ['HT', 'FT'] : captions[getScoreboard(sport)];
