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

export function unpackMatches(packed: PackedMatches | null): Required<MatchList> {
  const { leagues, columns, matches } = packed ?? { leagues: [], columns: {}, matches: [] };
  const esMatches = matches.map(({ league, odds, lines, ...match }): PrematchMatch => {
    const fields = leagues[league];
    const { tipTypes, params } = columns[fields.sport] ?? { tipTypes: [], params: [] };
    return {
      status: 0,
      superMatch: false,
      betMap: null,
      ...fields,
      ...match,
      odds: odds ? byName(tipTypes, odds, (odd) => odd / 100) : null,
      params: lines && byName(params, lines, (line) => line),
    };
  });
  return { esMatches };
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
