import type { LiveStatistics } from '../live/live-records.ts';

/** What has become of a match: the values of `ResultMatch.status`. */
export const resultStatus = {
  notStarted: 0,
  finished: 1,
  postponed: 2,
  abandoned: 3,
  live: 6,
  interrupted: 7,
} as const;

export interface MatchResult {
  homeStat: LiveStatistics;
  awayStat: LiveStatistics;
  phase?: string;
}

/** What the live feed does not tell about a match. */
export type ResultUpdate = Pick<MatchResult, 'homeStat' | 'awayStat'>;

/** One match of a day's results. */
export interface ResultMatch {
  id: number;
  /** The same as in the live feed. */
  matchCode: number;
  /** Milliseconds since the epoch. */
  kickOffTime: number;
  sport: string;
  home: string;
  away: string;
  leagueId: number;
  leagueName: string;
  leagueShort: string;
  leagueToken: string;
  leagueGroupToken: string;
  /** The operator offers live odds for this match. */
  live: boolean;
  /** The client itself writes "LIVE" while the live feed runs the match. */
  resultsType: 'OFFICIAL' | 'ES' | 'LIVE' | '';
  status: number;
  matchResult?: MatchResult;
}

/** The results of one day, by sport. */
export interface ResultsOfDay {
  resultsMap: Record<string, ResultMatch[]>;
}
