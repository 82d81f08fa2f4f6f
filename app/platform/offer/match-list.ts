import type { MatchList, PrematchMatch } from './offer-records.ts';

/** What all matches of a league share. */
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

/** What the `odds` and `lines` of a sport's matches stand for, in their order. */
export interface ListColumns {
  tipTypes: number[];
  params: string[];
}

/** Fields that most matches have alike are left out. */
export interface ListedMatch
  extends
    Pick<PrematchMatch, 'id' | 'matchCode' | 'home' | 'away' | 'kickOffTime' | 'tmstmp'>,
    Partial<Pick<PrematchMatch, 'status' | 'superMatch' | 'matchInfo' | 'oddsCount' | 'betMap'>> {
  /** Place of its league in the list's leagues. */
  league: number;
  /** In hundredths; 0 where there is none. Missing when the match has no odds at all. */
  odds?: number[];
  lines?: string[];
}

/** A match list as it travels: a thousand matches name their leagues and columns once. */
export interface PackedMatches {
  /** Of a list that shows one league. */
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
 * Of a thousand matches few are ever drawn, and naming the odds of all would take longer than
 * drawing the first rows. Each match does it when it is asked; a copy made by spreading has none.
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

/** Leaves out what is 0 or empty. */
function byName<In, Out>(
  names: readonly (string | number)[],
  values: readonly In[],
  read: (value: In) => Out,
): Record<string, Out> {
  const record: Record<string, Out> = {};
  for (const [place, value] of values.entries()) if (value) record[names[place]] = read(value);
  return record;
}
