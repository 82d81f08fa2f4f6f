import type { BetPages, OfferDefinitions } from '../../app/platform/offer/definitions.ts';
import type { BetPickGroupPosition } from '../../app/platform/offer/offer-records.ts';
import { inLanguage } from '../server/localised.ts';
import { tabs, tipTypesOf, type Market } from './markets.ts';
import { offeredSports, type OfferedSport } from './sports.ts';

const tabList = Object.values(tabs);

export const groupIdOf = (sport: OfferedSport, market: number): number =>
  sport.number * 1000 + market;

/** Names the special value in `params` of records without bet map. */
export const paramOf = (market: Market): string => `line${market.number}`;

/** Lines, groups and picks in one language. */
export function definitionsIn(language: string): OfferDefinitions {
  const betLines = tabList
    .filter(({ code }) => code > 0)
    .map(({ code, name }) => ({ code, name: inLanguage(name, language), orderNumber: code }));
  const groups = Object.entries(offeredSports).flatMap(([key, sport]) =>
    sport.markets.map((market, place) => {
      const specifiers = market.lines?.specifiers;
      return {
        id: groupIdOf(sport, market.number),
        sport: key,
        name: inLanguage(market.name, language),
        orderNumber: place + 1,
        tipTypes: tipTypesOf(market),
        lineCode: tabs[market.tab].code,
        displayType: '',
        handicapParam: market.lines && paramOf(market),
        displaySpecifiers: specifiers && inLanguage(specifiers, language),
        hidePicksWithoutOdd: market.hidesMissing ?? false,
        betPicks: market.picks.map(({ caption, label }) => ({
          caption: inLanguage(caption, language),
          label: inLanguage(label, language),
          displaySpecifiers: market.lines && '%s',
          market: market.number,
        })),
      };
    }),
  );
  return { betLines, groups };
}

/** Where the pages show the groups. */
export function betPages(): BetPages {
  const pages: BetPages = {
    pmTop: {},
    pmBonusTip: {},
    pmSpecial: {},
    liveTop: {},
    liveSpecial: {},
  };
  for (const [key, sport] of Object.entries(offeredSports)) {
    const columns = sport.columns.map(([number, position = ''], place) => {
      const market = sport.markets.find((known) => known.number === number)!;
      return positionOf(sport, market, place, position, market.picks.length);
    });
    const page = sport.markets.map((market, place) =>
      positionOf(sport, market, place, market.lines ? 'L' : '', perRow(market)),
    );
    pages.pmTop[key] = pages.liveTop[key] = { DEFAULT: columns };
    pages.pmBonusTip[key] = { DEFAULT: columns.slice(0, 3) };
    pages.pmSpecial[key] = pages.liveSpecial[key] = { DEFAULT: page };
  }
  return pages;
}

function positionOf(
  sport: OfferedSport,
  market: Market,
  place: number,
  specialValuePosition: string,
  picksPerRow: number,
): BetPickGroupPosition {
  return {
    betPickGroupId: groupIdOf(sport, market.number),
    columnPosition: place + 1,
    rowPosition: place + 1,
    picksPerRow,
    grouping: market.lines !== undefined,
    specialValuePosition,
    specialBetValueAlgType: '',
  };
}

/** Rows of equal length look best: four picks make two rows of two. */
function perRow({ picks }: Market): number {
  return picks.length % 3 > 0 && picks.length % 2 === 0 ? 2 : 3;
}
