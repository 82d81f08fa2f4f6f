import type {
  LeagueFields,
  ListColumns,
  ListedMatch,
  PackedMatches,
} from '../../app/platform/offer/match-list.ts';
import type { PrematchMatch } from '../../app/platform/offer/offer-records.ts';
import { findMainLine, NO_SPECIAL_VALUE } from '../../app/platform/offer/special-value.ts';
import { inLanguage } from '../server/localised.ts';
import { leagueGroupToken, leagueName, type Competition } from './competitions.ts';
import { paramOf } from './definitions.ts';
import { tipTypesOf } from './markets.ts';
import { PREMATCH_FEED } from './offer.ts';
import type { OfferedMatch } from './offered-match.ts';
import type { Odds } from './prices.ts';
import { offeredSports, type OfferedSport } from './sports.ts';

/** A match list as it travels, in one language. */
export function packMatches(matches: OfferedMatch[], language: string): PackedMatches {
  const leagues = new Map<Competition, number>();
  const columns: Record<string, ListColumns> = {};
  const packed = matches.map((match) => {
    const { competition } = match.fixture;
    columns[competition.sport] ??= columnsOf(match.sport);
    if (!leagues.has(competition)) leagues.set(competition, leagues.size);
    return packMatch(match, leagues.get(competition)!);
  });
  return {
    leagues: [...leagues.keys()].map((competition) => leagueFields(competition, language)),
    columns,
    matches: packed,
  };
}

function packMatch(match: OfferedMatch, league: number): ListedMatch {
  const status = match.status || undefined;
  return { league, ...ownFields(match), status, ...listOdds(match.sport, match.odds) };
}

/** A match with all its odds. */
export function describeMatch(match: OfferedMatch, language: string): PrematchMatch {
  return {
    ...leagueFields(match.fixture.competition, language),
    ...ownFields(match),
    status: match.status,
    superMatch: false,
    betMap: match.betMap(),
    odds: {},
    oddsCount: listOdds(match.sport, match.odds).oddsCount,
  };
}

function ownFields({ fixture, kickOffTime, version }: OfferedMatch) {
  const { id, matchCode, home, away } = fixture;
  return { id, matchCode, home, away, kickOffTime, tmstmp: version };
}

const listMarkets = new Map(
  Object.values(offeredSports).map((sport) => [
    sport,
    sport.columns.map(([number]) => sport.markets.find((market) => market.number === number)!),
  ]),
);

function columnsOf(sport: OfferedSport): ListColumns {
  const markets = listMarkets.get(sport)!;
  return {
    tipTypes: markets.flatMap(tipTypesOf),
    params: markets.filter(({ lines }) => lines).map(paramOf),
  };
}

type ListOdds = Required<Pick<ListedMatch, 'odds' | 'lines' | 'oddsCount'>>;

/** Most matches share their odds with others. */
const known = new WeakMap<Odds, ListOdds>();

function listOdds(sport: OfferedSport, odds: Odds): ListOdds {
  const before = known.get(odds);
  if (before) return before;
  const list: ListOdds = { odds: [], lines: [], oddsCount: countOpen(odds) };
  for (const market of listMarkets.get(sport)!) {
    const tipTypes = tipTypesOf(market);
    const line = findMainLine(tipTypes, odds, (odd) => odd || undefined) ?? NO_SPECIAL_VALUE;
    if (market.lines) list.lines.push(line === NO_SPECIAL_VALUE ? '' : line);
    for (const tipType of tipTypes) {
      list.odds.push(Math.round((odds[tipType]?.[line] ?? 0) * 100));
    }
  }
  known.set(odds, list);
  return list;
}

function countOpen(odds: Odds): number {
  return Object.values(odds).reduce(
    (count, lines) => count + Object.values(lines).filter((odd) => odd > 0).length,
    0,
  );
}

/** What the records of a league's matches share. */
export function leagueFields(competition: Competition, language: string): LeagueFields {
  const { id, sport } = competition;
  const name = inLanguage(competition.name, language);
  const groupToken = leagueGroupToken(competition, language);
  const [, , groupId, flag] = groupToken.split('#');
  return {
    sport,
    feed: PREMATCH_FEED,
    leagueId: id,
    leagueName: leagueName(competition, language),
    leagueShort: name.slice(0, 5),
    leagueToken: `${String(id).padStart(4, '0')}#${name}#${id}#${flag}`,
    leagueGroupId: Number(groupId),
    leagueGroupToken: groupToken,
  };
}
