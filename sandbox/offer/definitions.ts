/*
 * Turns the offered sports into two structures: the lines, groups and picks in one language, and
 * the places where each page shows those groups. Both start from the same list of a sport's
 * markets plus its mix, and both compute group ids with the same function, which ties a position
 * to its definition. Texts belong to the definitions alone; positions carry ids and layout and
 * need no language.
 */
import type { BetPages, OfferDefinitions } from '../../app/platform/offer/definitions.ts';
import type { BetPickGroupPosition } from '../../app/platform/offer/offer-records.ts';
import { NO_SPECIAL_VALUE } from '../../app/platform/offer/special-value.ts';
import { inLanguage, madeOnce } from '../server/localised.ts';
import { tabs, tipTypesOf, type Market, type Mix } from './markets.ts';
import { allMarkets, numberOf, offeredSports, type Column, type OfferedSport } from './sports.ts';
import { winningResults } from './winning-results.ts';

type Group = OfferDefinitions['groups'][number];

/** Key of the special value in the `params` of matches without bet map. */
export const paramOf = (market: Market): string => `line${market.number}`;

/**
 * The sport takes the thousands and the market the rest: sport number 2 and market 180 give 2180.
 * Ids stay unique only while market numbers are below 1000.
 */
const groupIdOf = (sport: string, { number }: Market | Mix): number =>
  numberOf(sport) * 1000 + number;

/** Lines, groups and picks in one language. */
export const definitionsIn = madeOnce((language): OfferDefinitions => {
  // The order follows the code, not the place in `tabs`: `totals` is written third but has code
  // 10, so it comes after `corners` with 9. The filter drops `extras`, whose code is -1.
  const betLines = Object.values(tabs)
    .filter(({ code }) => code > 0)
    .map(({ code, name }) => ({ code, name: inLanguage(name, language), orderNumber: code }));
  const groups = Object.entries(offeredSports).flatMap(([key, sport]) =>
    groupsOf(sport).map((group, place): Group => {
      // A market has `counted` and a mix does not, so this key tells them apart.
      const described =
        'counted' in group ? describe(group, sport, language) : describeMix(group, sport, language);
      return {
        id: groupIdOf(key, group),
        sport: key,
        name: inLanguage(group.name, language),
        orderNumber: place + 1,
        lineCode: tabs[group.tab].code,
        ...described,
      };
    }),
  );
  return { betLines, groups };
});

/**
 * The mix goes last, so it gets the highest order number of its sport.
 */
const groupsOf = (sport: OfferedSport): (Market | Mix)[] =>
  sport.mix ? [...allMarkets(sport), sport.mix] : allMarkets(sport);

type Described = Omit<Group, 'id' | 'sport' | 'name' | 'orderNumber' | 'lineCode'>;

/**
 * Without lines, `handicapParam` and the specifiers stay undefined. With lines but no template,
 * each pick falls back to '%s'. A pick without an entry in the winning results simply adds no
 * fields.
 */
function describe(market: Market, sport: OfferedSport, language: string): Described {
  const { number, picks, lines, hidesMissing = false } = market;
  const specifiers = lines?.specifiers && inLanguage(lines.specifiers, language);
  return {
    tipTypes: tipTypesOf(market),
    displayType: '',
    handicapParam: lines && paramOf(market),
    displaySpecifiers: specifiers,
    hidePicksWithoutOdd: hidesMissing,
    betPicks: picks.map((pick) => ({
      caption: inLanguage(pick.caption, language),
      label: inLanguage(pick.label, language),
      displaySpecifiers: lines && (specifiers ?? '%s'),
      market: number,
      ...winningResults(sport).get(pick),
    })),
  };
}

function describeMix({ picks }: Mix, { markets }: OfferedSport, language: string): Described {
  return {
    tipTypes: picks.map(({ tipType }) => tipType),
    displayType: 'MM',
    picks: picks.map(({ tipType }) => ({ betPickCode: tipType, specValue: NO_SPECIAL_VALUE })),
    hidePicksWithoutOdd: false,
    betPicks: picks.map(({ caption, tipType, market }) => {
      const { picks: all } = markets.find(({ number }) => number === market)!;
      // Tip types count up from the market's number, so the difference is the pick's index: 32 in
      // football market 21 gives index 11, the pick "3+".
      const { label } = all[tipType - market];
      return {
        caption: inLanguage(caption, language),
        label: inLanguage(label, language),
        market,
      };
    }),
  };
}

/** Chess has no bonus tips, so it needs no layout for them. */
const withoutBonusColumns = 'CH';

/** Where the pages show the groups. */
export function betPages(): Required<BetPages> {
  const pages: Required<BetPages> = {
    pmTop: {},
    pmBonusTip: {},
    pmSpecial: {},
    liveTop: {},
    liveSpecial: {},
  };
  for (const [key, sport] of Object.entries(offeredSports)) {
    const groups = groupsOf(sport);
    const columnsOf = (chosen: Column[]) =>
      chosen.map((column, place): BetPickGroupPosition => {
        const [number, position = '', liveLine = ''] = column;
        const group = groups.find((known) => known.number === number)!;
        const shown = positionOf(key, group, place, position, group.picks.length);
        // Must come after the spread, because `positionOf` already sets this field to an empty
        // text.
        return { ...shown, specialBetValueAlgType: liveLine };
      });
    const columns = columnsOf(sport.columns);
    const pageOf = (shown: (Market | Mix)[]) =>
      shown.map((group, place) =>
        positionOf(key, group, place, pagePosition(group), perRow(group)),
      );
    const { liveMarkets = [], markets } = sport;
    const before = groups.filter((group) => !liveMarkets.includes(group as Market));
    // The live markets follow the first two, so the main markets keep their place on top. The mix
    // is not in this list.
    const during = [...markets.slice(0, 2), ...liveMarkets, ...markets.slice(2)];
    pages.pmTop[key] = { DEFAULT: columns };
    pages.liveTop[key] = { DEFAULT: columnsOf(sport.liveColumns ?? sport.columns) };
    pages.pmBonusTip[key] = { DEFAULT: key === withoutBonusColumns ? [] : columns };
    pages.pmSpecial[key] = { DEFAULT: pageOf(before) };
    pages.liveSpecial[key] = { DEFAULT: pageOf(during) };
    if (key !== 'S') continue;
    // After the first half, its markets have no odds any more.
    const later = pageOf(during.filter(({ name }) => !name['en'].startsWith('First half')));
    // `pageOf` ran after the filter, so the positions have no gaps. The filter reads the English
    // name: "First half: total goals" goes, "Half time / full time" stays. Renaming a market can
    // therefore change these pages.
    Object.assign(pages.liveSpecial[key], { PAUSE: later, SECOND_HALF: later });
  }
  return pages;
}

/** Four odds look better as two rows of two than as three and a single one. */
function perRow({ picks }: Market | Mix): number {
  return picks.length === 2 || picks.length === 4 ? 2 : 3;
}

/**
 * Checking for the key alone is not enough: `both` sets `lines` even when neither of its markets
 * has any, and the value is then undefined.
 */
function pagePosition(group: Market | Mix): string {
  const market = 'lines' in group ? group : undefined;
  return market?.lines ? (market.linePosition ?? 'L') : '';
}

function positionOf(
  sport: string,
  group: Market | Mix,
  place: number,
  specialValuePosition: string,
  picksPerRow: number,
): BetPickGroupPosition {
  return {
    betPickGroupId: groupIdOf(sport, group),
    columnPosition: place + 1,
    rowPosition: place + 1,
    picksPerRow,
    // One heading for all special values is enough only where each of them stands beside its odds.
    grouping: ['L', 'C', 'R', 'I'].includes(specialValuePosition),
    specialValuePosition,
    specialBetValueAlgType: '',
  };
}
