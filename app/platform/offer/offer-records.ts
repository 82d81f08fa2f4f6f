/** A tab of the match page: groups that belong together. -1 holds the extras of the players' offer. */
export interface BetLine {
  code: number;
  name: string;
  orderNumber: number;
}

/** One tip type of a sport. `caption` and `label` are templates for `fillTemplate`. */
export interface BetPick {
  caption: string;
  label: string;
  displaySpecifiers?: string;
  /** Tip types of one market exclude each other on the slip. */
  market: number;
}

/** Where a page shows a group and its special value. */
export interface GroupLayout {
  column: number;
  /** Which special value the live lists show; empty counts as "AVG". */
  specialBetValueAlgType: 'MIN' | 'AVG' | '';
  picksPerRow: number;
  /** "L", "C", "R": in a column of its own; "I": inside the odds; "H": in the header line. */
  specialValuePosition: string;
  /** One header for all special values. */
  grouping: boolean;
}

/** A market group. Pages work with copies that carry their layout too, see `placeGroup`. */
export interface BetPickGroup extends Partial<GroupLayout> {
  id: number;
  sport: string;
  /** Template for `fillTemplate`. */
  name: string;
  orderNumber: number;
  /** In column order. */
  tipTypes: number[];
  lineCode: number;
  /** "MM" shows `picks`, anything else one odd per tip type. */
  displayType: string;
  picks?: { betPickCode: number; specValue: string }[];
  /** Names the special value in the `params` of a match without bet map. */
  handicapParam?: string;
  displaySpecifiers?: string;
  /** The match page leaves out picks that have no odd. */
  hidePicksWithoutOdd: boolean;
}

export interface BetPickGroupPosition extends Omit<GroupLayout, 'column'> {
  betPickGroupId: number;
  columnPosition: number;
  rowPosition: number;
}

export interface OfferCategory {
  type: 'SPORT' | 'GROUP' | 'LEAGUE';
  /** Sport key, or the number of the league or league group as text. */
  id: string;
  /** Empty for the leagues that belong to no group. */
  name: string;
  /** Sport key of a league or league group. */
  url: string;
  /** Image id of a group's flag; a league's `leagueGroupToken`. */
  imgUrl: string;
  /** Matches under the asked filter. */
  count: number;
  pmCount: number;
  liveCount: number;
  playersCount: number;
  antepostCount: number;
  children?: OfferCategory[];
}

export interface PrematchOdd {
  /** "U" while the odd is open. */
  s: string;
  ov: number;
}

/** Tip type → special value → odd; "NULL" stands for no special value. */
export type BetMap = Record<string, Record<string, PrematchOdd>>;

export interface PrematchMatch {
  id: number;
  matchCode: number;
  sport: string;
  home: string;
  away: string;
  leagueName: string;
  leagueShort?: string;
  /** Milliseconds since the epoch. */
  kickOffTime: number;
  /** 6: the match has gone live and its odds are locked. */
  status: number;
  /** Code of the odds feed. */
  feed: string;
  leagueId: number;
  leagueGroupId: number;
  /** Sort key of the league. */
  leagueToken: string;
  /** "order#group name#group id#flag image id"; the group id "0" means none. */
  leagueGroupToken: string;
  leagueInfo?: string;
  matchInfo?: string;
  /** Comes with an offer on its players. */
  superMatch: boolean;
  betMap: BetMap | null;
  /** Tip type → odd of a record without bet map, at the special values of `params`; null without odds. */
  odds: Record<string, number> | null;
  /** Handicap parameter → special value. */
  params?: Record<string, string>;
  /** Over all markets. */
  oddsCount?: number;
  /** Version; grows with every change of the match. */
  tmstmp: number;
  /** "6" marks a bonus tip. */
  leagueType?: string;
  /** Least number of matches on a ticket with this one. */
  conditions?: number;
  ticketPrintType?: number;
}

export interface MatchList {
  esMatches?: PrematchMatch[];
}

export interface SearchAnalytics {
  numOfSearchResults: number;
  searchQuery: string;
  searchType: 'betting' | 'live_betting' | 'casino' | 'results';
  /** Empty when none was opened. */
  searchResultSelected: string;
}

/** Kick-off times that an offer request asks for. */
export const TimeFilter = {
  ONE_HOUR: 0,
  THREE_HOURS: 1,
  TWELVE_HOURS: 2,
  /** The current calendar day. */
  TWENTY_FOUR_HOURS: 3,
  THREE_DAYS: 4,
  ALL: 5,
} as const;
export type TimeFilter = (typeof TimeFilter)[keyof typeof TimeFilter];

/** The group as a page shows it. The definition itself stays as it is. */
export function placeGroup(group: BetPickGroup, position: BetPickGroupPosition): BetPickGroup {
  const { columnPosition, specialBetValueAlgType, picksPerRow, specialValuePosition, grouping } =
    position;
  return {
    ...group,
    column: columnPosition,
    specialBetValueAlgType,
    picksPerRow,
    specialValuePosition,
    grouping,
  };
}
