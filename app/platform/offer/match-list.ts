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
  params: string[];
}

/** A match as it is sent. Fields with the usual value are left out. */
export interface ListedMatch
  extends
    Pick<PrematchMatch, 'id' | 'matchCode' | 'home' | 'away' | 'kickOffTime' | 'tmstmp'>,
    Partial<Pick<PrematchMatch, 'status' | 'superMatch' | 'matchInfo' | 'oddsCount' | 'betMap'>> {
  /** Index of the league in the list's `leagues`. */
  league: number;
  /** In hundredths, 0 for a missing odd. Not set when the match has no odds at all. */
  odds?: number[];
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
  columns: Record<string, ListColumns>;
  matches: ListedMatch[];
}

const noColumns: ListColumns = { tipTypes: [], params: [] };

export function unpackMatches(packed: PackedMatches | null): Required<MatchList> {
  const { leagues, columns, matches } = packed ?? { leagues: [], columns: {}, matches: [] };
  const esMatches = matches.map((listed): PrematchMatch => {
    const { id, matchCode, home, away, kickOffTime, tmstmp, matchInfo, oddsCount } = listed;
    const { status = 0, superMatch = false, betMap = null } = listed;
    const league = leagues[listed.league];
    return Object.assign(
      new ListedOdds(listed, columns[league.sport] ?? noColumns),
      league,
      { id, matchCode, home, away, kickOffTime, tmstmp, matchInfo, oddsCount },
      { status, superMatch, betMap },
    );
  });
  return { esMatches };
}

/**
 * Reads the odds of a match only when they are needed. Of a thousand matches few are ever
 * drawn, and reading all odds would take longer than drawing the first rows. An object copied
 * with spread has no odds.
 */
class ListedOdds {
  readonly #listed: ListedMatch;
  readonly #columns: ListColumns;
  #odds: PrematchMatch['odds'] | undefined;
  #params: PrematchMatch['params'];

  constructor(listed: ListedMatch, columns: ListColumns) {
    this.#listed = listed;
    this.#columns = columns;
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
