/**
 * A tab of the match page, with the groups that belong to it. The code -1 stands for the extra groups
 * of the players' offer.
 */
export interface BetLine {
  code: number;
  name: string;
  /** Not needed: the tabs stand in the order of their list. */
  orderNumber: number;
}

/**
 * How a pick depends on the final result of its match: "1", "X" or "2". When neither is set, the operator
 * has not said with which results the pick can win.
 */
export interface WinningResults {
  /** The pick wins with each of these results, such as "1X", and with no other. */
  wins?: string;
  /** The pick can win only with these results, but it depends on more than the result. */
  mayWin?: string;
}

/**
 * One tip type of a sport. Its texts are templates: `$h` stands for the home team, `%s` for the special value.
 * `docs/first-answers.md` lists all places.
 */
export interface BetPick extends WinningResults {
  /** Stands on the odd or above its column, such as "1". */
  caption: string;
  /** The same in words, such as "$h wins", for players who point at the odd. */
  label: string;
  /** Template for the special value of the odd. */
  displaySpecifiers?: string;
  /** Tip types with the same market cannot be on the slip together. */
  market: number;
}

/** Where a page shows a group, and where its special value stands. */
export interface GroupLayout {
  column: number;
  /** Which special value the live lists show. "" means the same as "AVG". */
  specialBetValueAlgType: 'MIN' | 'AVG' | '';
  /** How many odds stand beside each other. */
  picksPerRow: number;
  /**
   * Place of the special value. "L", "C", "R": a column of its own; "I": inside the odds;
   * "H": in the header line.
   */
  specialValuePosition: string;
  /** One header stands above all special values. */
  grouping: boolean;
}

/** A market group. Pages work with copies that also contain their layout, see `placeGroup`. */
export interface BetPickGroup extends Partial<GroupLayout> {
  /** `GET /ovix/offer/pages` names the group by it. */
  id: number;
  sport: string;
  /** A template like the `caption` of a pick. */
  name: string;
  /** Place of the group on the page that describes all bets. */
  orderNumber: number;
  /** In column order. */
  tipTypes: number[];
  /** The `code` of its tab in `betLines`. */
  lineCode: number;
  /** "MM" shows `picks`. All other types show one odd for each tip type. */
  displayType: string;
  /** Picks of other groups, each with its special value or "NULL". */
  picks?: { betPickCode: number; specValue: string }[];
  /** Key of the special value in the `params` of matches without bet map. */
  handicapParam?: string;
  /** Template for the special value, when the group shows it beside its odds or in its name. */
  displaySpecifiers?: string;
  /** On the match page, picks without an odd are left out. */
  hidePicksWithoutOdd: boolean;
}

export interface BetPickGroupPosition extends Omit<GroupLayout, 'column'> {
  /** The `id` of the group in `GET /ovix/offer/definitions`. */
  betPickGroupId: number;
  /** Place from the left in lists, beginning with 1. */
  columnPosition: number;
  /** Place from the top on the page of a running match, beginning with 1. */
  rowPosition: number;
}

export interface OfferCategory {
  type: 'SPORT' | 'GROUP' | 'LEAGUE';
  /** A sport key, or the number of a league or league group as text. */
  id: string;
  /** Empty for the leagues that belong to no group. */
  name: string;
  /** Sport key of a league or league group. */
  url: string;
  /** For a group, the image id of its flag. For a league, its `leagueGroupToken`. */
  imgUrl: string;
  /** Number of matches that pass the requested filter. The client does not need the next four. */
  count: number;
  pmCount: number;
  liveCount: number;
  playersCount: number;
  antepostCount: number;
  /** Only for promo groups: their leagues. */
  children?: OfferCategory[];
}

export interface PrematchOdd {
  /** "U" while the odd is open. */
  s: string;
  /** The odd, such as 1.85. */
  ov: number;
}

/** Tip type → special value → odd; "NULL" stands for no special value. */
export type BetMap = Record<string, Record<string, PrematchOdd>>;

/** So many matches are asked for at once. It keeps the address short and the answer quick. */
export const LARGEST_BATCH = 100;

export interface PrematchMatch {
  /** Never used again for another match. */
  id: number;
  /** The short number by which orders and tickets name the match. It may be used again after some weeks. */
  matchCode: number;
  /** The `sportTypeCode` from `GET /ovix/sports.json`, such as "S". */
  sport: string;
  home: string;
  away: string;
  /** With its country, such as "England, Premier League". */
  leagueName: string;
  /** For places with little room. Without it, they show the name above. Results have room for five letters. */
  leagueShort?: string;
  /** Milliseconds since the epoch. */
  kickOffTime: number;
  /** Usually 0. 6 means that the match has become a live match and its odds are locked. */
  status: number;
  /** Code of the odds feed. While the operator has switched it off, its odds are closed. */
  feed: string;
  leagueId: number;
  /** The country or the competition to which the league belongs, as in `leagueGroupToken`. */
  leagueGroupId: number;
  /** Leagues stand in the order of these texts. */
  leagueToken: string;
  /** "order#group name#group id#flag image id"; the group id "0" means none. */
  leagueGroupToken: string;
  /** A note about the league, which the player finds beside the match. */
  leagueInfo?: string;
  /** A note about the match. */
  matchInfo?: string;
  /** The match also has bets on its players. */
  superMatch: boolean;
  betMap: BetMap | null;
  /**
   * Used when there is no bet map: tip type → odd, with the special values from `params`. null
   * when there are no odds.
   */
  odds: Record<string, number> | null;
  /** Handicap parameter → special value. */
  params?: Record<string, string>;
  /** Number of odds in all markets. */
  oddsCount?: number;
  /**
   * Grows with every change of the match. All matches share one count, such as the time of the change, because the
   * client asks for all that has changed since the highest one.
   */
  tmstmp: number;
  /** "6" marks a bonus tip. */
  leagueType?: string;
  /** How many matches a ticket with this one must have at least. */
  conditions?: number;
  /** With 3 and 4, tickets name the league beside the match, because the bet cannot be recognised without it. */
  ticketPrintType?: number;
  /**
   * Code of the match that decides these bets, when they have an entry of their own: the match in which a player
   * plays, or that of a bonus tip. Bets with the same one cannot be on a ticket together.
   */
  mainMatchCode?: number;
}

export interface MatchList {
  esMatches?: PrematchMatch[];
}

export interface SearchAnalytics {
  numOfSearchResults: number;
  searchQuery: string;
  searchType: 'betting' | 'live_betting' | 'casino' | 'results';
  /** The result that the player has opened; empty when he has opened none. */
  searchResultSelected: string;
}

/** Limits the kick-off times of an offer request. */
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

/** The `id` of a match (not its `matchCode`) and its new `tmstmp`. */
export type MatchChange = [matchId: number, tmstmp: number];

/** A copy of the group with its layout on a page. The definition itself is not changed. */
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
