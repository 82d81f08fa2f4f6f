import type { MatchList, PrematchMatch } from './offer-records.ts';

/** Fields that are the same for all matches of a league. */
export type LeagueFields = Pick<
  PrematchMatch,
  | 'sport'
  | 'feed'
  | 'leagueId'
  | 'leagueName'
  | 'leagueShort'
  | 'leagueToken'
  | 'leagueGroupId'
  | 'leagueGroupToken'
  | 'leagueInfo'
  | 'leagueType'
  | 'conditions'
  | 'ticketPrintType'
>;

/** Keys for the `odds` and `lines` of a sport's matches, in the same order. */
export interface ListColumns {
  tipTypes: number[];
  /** The `handicapParam` of the groups whose odds have a special value. */
  params: string[];
}

/** A match as it is sent. Fields with the usual value are left out. */
export interface ListedMatch
  extends
    Pick<PrematchMatch, 'id' | 'matchCode' | 'home' | 'away' | 'kickOffTime' | 'tmstmp'>,
    Partial<
      Pick<
        PrematchMatch,
        'status' | 'superMatch' | 'matchInfo' | 'oddsCount' | 'betMap' | 'mainMatchCode'
      >
    > {
  /** Index of the league in the list's `leagues`. */
  league: number;
  /** In hundredths, 0 for a missing odd. Not set when the match has no odds at all. */
  odds?: number[];
  /** The special values, such as "2.5", in the order of `params` in the `columns`. */
  lines?: string[];
}

/**
 * A match list as it is sent. It contains each league and the columns only once, not for each
 * of a thousand matches.
 */
export interface PackedMatches {
  /** Name of the league, when the list shows only one. */
  name?: string;
  leagues: LeagueFields[];
  /** By the key of the sport. */
  columns: Record<string, ListColumns>;
  matches: ListedMatch[];
}

const noColumns: ListColumns = { tipTypes: [], params: [] };

export function unpackMatches(packed: PackedMatches | null): Required<MatchList> {
  const { leagues, columns, matches } = packed ?? { leagues: [], columns: {}, matches: [] };
  const esMatches = matches.map((listed) => {
    const league = leagues[listed.league];
    return new UnpackedMatch(listed, league, columns[league.sport] ?? noColumns);
  });
  return { esMatches };
}

/**
 * Sets each field by its name, because `Object.assign` takes twice as long, and a thousand matches stand
 * between the answer and the first rows.
 *
 * Reads the odds of a match only when they are needed. Of a thousand matches few are ever drawn, and reading all
 * odds would take longer than drawing the first rows. An object copied with spread has no odds.
 */
class UnpackedMatch implements PrematchMatch {
  readonly #listed: ListedMatch;
  readonly #columns: ListColumns;
  #odds: PrematchMatch['odds'] | undefined;
  #params: PrematchMatch['params'];

  id: number;
  matchCode: number;
  sport: string;
  home: string;
  away: string;
  leagueName: string;
  leagueShort?: string;
  kickOffTime: number;
  status: number;
  feed: string;
  leagueId: number;
  leagueGroupId: number;
  leagueToken: string;
  leagueGroupToken: string;
  leagueInfo?: string;
  matchInfo?: string;
  superMatch: boolean;
  betMap: PrematchMatch['betMap'];
  oddsCount?: number;
  tmstmp: number;
  leagueType?: string;
  conditions?: number;
  ticketPrintType?: number;
  mainMatchCode?: number;

  constructor(listed: ListedMatch, league: LeagueFields, columns: ListColumns) {
    this.#listed = listed;
    this.#columns = columns;
    this.id = listed.id;
    this.matchCode = listed.matchCode;
    this.sport = league.sport;
    this.home = listed.home;
    this.away = listed.away;
    this.leagueName = league.leagueName;
    this.leagueShort = league.leagueShort;
    this.kickOffTime = listed.kickOffTime;
    this.status = listed.status ?? 0;
    this.feed = league.feed;
    this.leagueId = league.leagueId;
    this.leagueGroupId = league.leagueGroupId;
    this.leagueToken = league.leagueToken;
    this.leagueGroupToken = league.leagueGroupToken;
    this.leagueInfo = league.leagueInfo;
    this.matchInfo = listed.matchInfo;
    this.superMatch = listed.superMatch ?? false;
    this.betMap = listed.betMap ?? null;
    this.oddsCount = listed.oddsCount;
    this.tmstmp = listed.tmstmp;
    this.leagueType = league.leagueType;
    this.conditions = league.conditions;
    this.ticketPrintType = league.ticketPrintType;
    this.mainMatchCode = listed.mainMatchCode;
  }

  get odds(): PrematchMatch['odds'] {
    const { odds } = this.#listed;
    return (this.#odds ??= odds ? byName(this.#columns.tipTypes, odds, (odd) => odd / 100) : null);
  }

  get params(): PrematchMatch['params'] {
    const { lines } = this.#listed;
    return (this.#params ??= lines && byName(this.#columns.params, lines, (line) => line));
  }
}

/** Values that are 0 or empty are left out. */
function byName<In, Out>(
  names: readonly (string | number)[],
  values: readonly In[],
  read: (value: In) => Out,
): Record<string, Out> {
  const record: Record<string, Out> = {};
  for (const [place, value] of values.entries()) if (value) record[names[place]] = read(value);
  return record;
}
