import type { PrematchMatch } from '../offer/offer-records.ts';

/** Texts of a live match in the player's language. */
export type LiveMatchTexts = Readonly<
  Required<Pick<PrematchMatch, 'leagueName' | 'leagueGroupToken' | 'leagueInfo' | 'matchInfo'>>
>;

/** What a match keeps from before its kick-off. */
type LastingFields = Readonly<
  Pick<
    PrematchMatch,
    | 'matchCode'
    | 'id'
    | 'leagueId'
    | 'sport'
    | 'home'
    | 'away'
    | 'kickOffTime'
    | 'feed'
    | 'leagueType'
    | 'conditions'
    | 'ticketPrintType'
  >
>;

/** One live match. The feed keeps one object per match and changes it in place. */
export interface LiveMatchHeader extends LiveMatchTexts, LastingFields {
  /** "RUNNING", "STOPPED" (odds locked); matches of any other status are not listed. */
  readonly liveStatus: string;
  /** Without it, no list has the match. */
  readonly showInLive: boolean;
  /** Without it, nobody can bet on the match, and the lists leave it out. */
  readonly bettingAllowed: boolean;
  /** There is a picture of the course of the match at Betradar, under `brMatchId`. */
  readonly hasLmt: boolean;
  readonly brMatchId?: number;
  /** Number of the match at Bet Genius, when that company has the picture. */
  readonly externalId?: number;
  /** The match has a video: `GET /ovix/live/streams/:code`. */
  readonly hasStream?: boolean;
  /** Order of the sport and of the league; 0 or missing means unordered. */
  readonly sportSortValue?: number;
  readonly leagueSortValue?: number;
}

/** Whether the operator takes bets on the match now. The sandbox operator sells by the same rule. */
export function takesBets({
  liveStatus,
  showInLive,
  bettingAllowed,
}: Pick<LiveMatchHeader, 'liveStatus' | 'showInLive' | 'bettingAllowed'>): boolean {
  return liveStatus === 'RUNNING' && showInLive && bettingAllowed;
}

const shownStatuses = ['RUNNING', 'STOPPED'];

/** Whether the live lists and their search show the match. */
export function isDisplayable({
  showInLive,
  bettingAllowed,
  liveStatus,
}: LiveMatchHeader): boolean {
  return showInLive && bettingAllowed && shownStatuses.includes(liveStatus);
}

/** Whether the operator has stopped betting on the match for a moment, for example after a goal. */
export function isStopped({ liveStatus }: Pick<LiveMatchHeader, 'liveStatus'>): boolean {
  return liveStatus === 'STOPPED';
}

/** Whether the player may watch streams. */
export interface StreamPermission {
  allowed: boolean;
  /**
   * Why the player may not watch: he must log in or pay in first, or streams are not
   * allowed in his country.
   */
  reason?: 'LOGIN' | 'PAYIN' | 'COUNTRY';
}

/** Statistic key → value. -1 means not known yet, -2 not available. */
export type LiveStatistics = Record<string, number>;

/**
 * The state of a live match. There is one object per match, which is changed in place, like its header.
 */
export interface LiveResults {
  /** Such as "FIRST_HALF". `docs/back-end.md` lists all, and the keys of the statistics. */
  readonly phase: string;
  /** Minute of the match, in sports with halves. */
  readonly currentMinute?: number;
  /** Not needed. */
  readonly currentPhaseMinute?: number;
  /** Seconds until the end of the period, in sports with a clock. */
  readonly remainingPeriodTime?: number;
  /** In tennis, volleyball and table tennis. */
  readonly servingPlayer?: 'HOME' | 'AWAY';
  readonly resultsType: 'LIVE';
  readonly homeStat: LiveStatistics;
  readonly awayStat: LiveStatistics;
}

export interface LiveOdd {
  readonly value: number;
  readonly disabled: boolean;
  /** "U" while it can be played. */
  readonly liveBetStatus: string;
  /** The same as the tip type. */
  readonly betPickCode: number;
}

/**
 * Tip type → special value → odd. The key "NULL" stands for no special value. Closed odds are included.
 */
export type LiveBetMap = Readonly<Record<string, Readonly<Record<string, LiveOdd>>>>;

export const LiveChangeAction = {
  ADDED: 'ADDED',
  REMOVED: 'REMOVED',
  CHANGED: 'CHANGED',
} as const;
export type LiveChangeAction = keyof typeof LiveChangeAction;

export interface LiveHeaderChange {
  action: LiveChangeAction;
  matchCode: number;
}
