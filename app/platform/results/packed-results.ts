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

/** The results are the same records as the matches that were sent. */
export function unpackResults({ leagues, matches }: PackedResults): ResultsOfDay {
  const resultsMap: ResultsOfDay['resultsMap'] = {};
  for (const match of matches) {
    // A busy day has 19,000 matches, and copies of them would take five times as long.
    const result = Object.assign(match, leagues[match.league]);
    (resultsMap[result.sport] ??= []).push(result);
  }
  return { resultsMap };
}
