import type { LiveStatistics } from '../live/live-records.ts';
import type { PrematchMatch } from '../offer/offer-records.ts';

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
  /** Only needed while the match is running. */
  phase?: string;
}

/** What the live feed does not tell about a match. */
export type ResultUpdate = Pick<MatchResult, 'homeStat' | 'awayStat'>;

/** One match of a day's results. */
export interface ResultMatch extends Required<
  Pick<
    PrematchMatch,
    | 'id'
    | 'matchCode'
    | 'kickOffTime'
    | 'sport'
    | 'home'
    | 'away'
    | 'leagueId'
    | 'leagueName'
    | 'leagueShort'
    | 'leagueToken'
    | 'leagueGroupToken'
  >
> {
  /** The operator offers live odds for this match. */
  live: boolean;
  /**
   * "OFFICIAL" or, in e-football, "ES" once the match has ended, and "" before. The client itself writes "LIVE" while
   * the live feed runs the match.
   */
  resultsType: 'OFFICIAL' | 'ES' | 'LIVE' | '';
  /** 0 not started, 1 finished, 2 postponed, 3 abandoned, 6 running, 7 interrupted. */
  status: number;
  /** Once the match has ended. Before that, the client has the score from the live feed. */
  matchResult?: MatchResult;
}

/** The results of one day, by sport. */
export interface ResultsOfDay {
  resultsMap: Record<string, ResultMatch[]>;
}
