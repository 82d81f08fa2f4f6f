import type {
  LeagueFields,
  ListColumns,
  ListedMatch,
  PackedMatches,
} from '../../app/platform/offer/match-list.ts';
import type { PrematchMatch } from '../../app/platform/offer/offer-records.ts';
import { findMainLine, NO_SPECIAL_VALUE } from '../../app/platform/offer/special-value.ts';
import { inLanguage, type Localised } from '../server/localised.ts';
import { mainMatchCodeOf } from './companions.ts';
import { leagueGroupToken, leagueName, printTypeOf, type Competition } from './competitions.ts';
import { paramOf } from './definitions.ts';
import { tipTypesOf, type Market } from './markets.ts';
import { PREMATCH_FEED } from './offer.ts';
import type { OfferedMatch } from './offered-match.ts';
import type { Odds } from './prices.ts';
import { offeredSports, type OfferedSport } from './sports.ts';

/** League type of the bonus tips. */
const BONUS_TIP = '6';

/** A match list as it is sent, in one language. */
export function packMatches(matches: OfferedMatch[], language: string): PackedMatches {
  const leagues = new Map<Competition, number>();
  const columns: Record<string, ListColumns> = {};
  const packed = matches.map((match) => {
    const { competition } = match.fixture;
    const { tipTypes, params } = plans.get(match.sport)!;
    columns[competition.sport] ??= { tipTypes, params };
    if (!leagues.has(competition)) leagues.set(competition, leagues.size);
    return packMatch(match, leagues.get(competition)!, language);
  });
  return {
    leagues: [...leagues.keys()].map((competition) => leagueFields(competition, language)),
    columns,
    matches: packed,
  };
}

function packMatch(match: OfferedMatch, league: number, language: string): ListedMatch {
  const { odds, lines, oddsCount } = listOdds(match.sport, match.odds);
  return {
    league,
    ...ownFields(match, language),
    status: match.status || undefined,
    superMatch: match.hasPlayers || undefined,
    oddsCount,
    ...(oddsCount > 0 && { odds, lines }),
    ...(match.fixture.peculiarities?.sendsBetMap && { betMap: match.betMap() }),
  };
}

/** A match with all its odds. */
export function describeMatch(match: OfferedMatch, language: string): PrematchMatch {
  const { oddsCount } = listOdds(match.sport, match.odds);
  return {
    ...leagueFields(match.fixture.competition, language),
    ...ownFields(match, language),
    status: match.status,
    superMatch: match.hasPlayers,
    betMap: match.betMap(),
    odds: oddsCount > 0 ? {} : null,
    oddsCount,
  };
}

function ownFields({ fixture, kickOffTime, version }: OfferedMatch, language: string) {
  const { id, matchCode, home, away, competition, peculiarities } = fixture;
  const note =
    peculiarities?.note ?? (competition.isTop && id % 7 === 0 ? awayFromHome : undefined);
  const matchInfo = note && inLanguage(note, language);
  const mainMatchCode = mainMatchCodeOf(fixture);
  return { id, matchCode, home, away, kickOffTime, tmstmp: version, matchInfo, mainMatchCode };
}

const awayFromHome: Localised = {
  sr: 'Utakmica se igra na neutralnom terenu.',
  en: 'The match is played at a neutral venue.',
};

interface Plan extends ListColumns {
  markets: Market[];
  /** Tip types that are shown only in the mix of several markets. */
  others: number[];
}

const plans = new Map(Object.values(offeredSports).map((sport) => [sport, planOf(sport)]));

/** What the match lists of a sport contain: all markets that the player can choose as columns. */
function planOf({ columns, markets: all, mix }: OfferedSport): Plan {
  const markets = all.filter(({ number }) => columns.some(([column]) => column === number));
  const tipTypes = markets.flatMap(tipTypesOf);
  const others = (mix?.picks ?? [])
    .map(({ tipType }) => tipType)
    .filter((tipType) => !tipTypes.includes(tipType));
  return {
    markets,
    others,
    tipTypes: [...tipTypes, ...others],
    params: markets.filter(({ lines }) => lines).map(paramOf),
  };
}

type ListOdds = Required<Pick<ListedMatch, 'odds' | 'lines' | 'oddsCount'>>;

/** Results of `listOdds`. Most matches share their odds with others, so each is calculated once. */
const known = new WeakMap<Odds, ListOdds>();

function listOdds(sport: OfferedSport, odds: Odds): ListOdds {
  const before = known.get(odds);
  if (before) return before;
  const { markets, others } = plans.get(sport)!;
  const list: ListOdds = { odds: [], lines: [], oddsCount: countOpen(odds) };
  const add = (tipTypes: number[], line: string) => {
    for (const type of tipTypes) list.odds.push(Math.round((odds[type]?.[line] ?? 0) * 100));
  };
  for (const market of markets) {
    const tipTypes = tipTypesOf(market);
    const line = findMainLine(tipTypes, odds, (odd) => odd || undefined) ?? NO_SPECIAL_VALUE;
    if (market.lines) list.lines.push(line === NO_SPECIAL_VALUE ? '' : line);
    add(tipTypes, line);
  }
  add(others, NO_SPECIAL_VALUE);
  known.set(odds, list);
  return list;
}

function countOpen(odds: Odds): number {
  return Object.values(odds).reduce(
    (count, lines) => count + Object.values(lines).filter((odd) => odd > 0).length,
    0,
  );
}

/** Fields that are the same for all matches of a league. */
export function leagueFields(competition: Competition, language: string): LeagueFields {
  const { id, sport, info, conditions } = competition;
  const name = inLanguage(competition.name, language);
  const groupToken = leagueGroupToken(competition, language);
  const [, , groupId, flag] = groupToken.split('#');
  return {
    sport,
    feed: PREMATCH_FEED,
    leagueId: id,
    leagueName: leagueName(competition, language),
    leagueShort: name,
    leagueToken: `${String(id).padStart(4, '0')}#${name}#${id}#${flag}`,
    leagueGroupId: Number(groupId),
    leagueGroupToken: groupToken,
    leagueInfo: info && inLanguage(info, language),
    ticketPrintType: printTypeOf(sport),
    ...(conditions !== undefined && { leagueType: BONUS_TIP, conditions }),
  };
}
