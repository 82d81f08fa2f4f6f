import type { ResultMatch, ResultsOfDay } from './result-match.ts';

/** Fields that are the same for all matches of a league. */
export type ResultLeague = Pick<
  ResultMatch,
  'sport' | 'leagueId' | 'leagueName' | 'leagueShort' | 'leagueToken' | 'leagueGroupToken'
>;

/** A match as it is sent. `league` is the index in the list of leagues. */
export type ListedResult = Omit<ResultMatch, keyof ResultLeague> & { league: number };

/**
 * The results of a day as they are sent. They contain each league only once, not for each of two
 * thousand matches.
 */
export interface PackedResults {
  leagues: ResultLeague[];
  matches: ListedResult[];
}

export function unpackResults({ leagues, matches }: PackedResults): ResultsOfDay {
  const resultsMap: ResultsOfDay['resultsMap'] = {};
  for (const { league, ...match } of matches) {
    const result = { ...leagues[league], ...match };
    (resultsMap[result.sport] ??= []).push(result);
  }
  return { resultsMap };
}
