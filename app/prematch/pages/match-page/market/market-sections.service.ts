import { inject, Service } from '@angular/core';
import type { BetPickGroup, PrematchMatch } from '../../../../platform/offer/offer-records';
import { PrematchBetService } from '../../../../platform/offer/prematch-bet.service';
import { NO_SPECIAL_VALUE, specialValueKey } from '../../../../platform/offer/special-value';
import { BetPickGroupsService } from '../../../state/bet-pick-groups.service';
import { haveSameOdds, OddColumn } from '../../match-row/odd-columns.service';

export interface MarketRow {
  specValue?: string;
  cells: OddColumn[];
  /**
   * The special value left (`before`) or right (`after`) of the odds, where the
   * group has a column for it.
   */
  before?: string;
  after?: string;
}

/** Rows under one heading. */
export interface MarketSection {
  name: string;
  /** Special value that stands beside the name. */
  specValue?: string;
  rows: MarketRow[];
}

export function haveSameSections(some: MarketSection[], others: MarketSection[]): boolean {
  const haveSameRows = ({ rows }: MarketSection, other: MarketSection) =>
    rows.length === other.rows.length &&
    rows.every(({ cells }, place) => haveSameOdds(cells, other.rows[place].cells));
  return (
    some.length === others.length &&
    some.every(
      (section, place) =>
        section.name === others[place].name && haveSameRows(section, others[place]),
    )
  );
}

/** Arranges a market group for the match page, with one row for each special value. */
@Service()
export class MarketSectionsService {
  private readonly prematchBetService = inject(PrematchBetService);
  private readonly betPickGroupsService = inject(BetPickGroupsService);

  getSections(match: PrematchMatch, group: BetPickGroup): MarketSection[] {
    if (group.displayType === 'MM') return this.getPicks(match, group);
    const sections: MarketSection[] = [];
    for (const specValue of this.getSpecValues(match, group)) {
      const name = this.getName(match, group, specValue);
      const row = this.getRow(match, group, specValue);
      // When the heading does not contain the special value, one heading stands above all its rows.
      if (sections.at(-1)?.name === name) sections.at(-1)!.rows.push(row);
      else
        sections.push({ name, specValue: this.getHeadValue(match, group, specValue), rows: [row] });
    }
    return sections;
  }

  /** Sorted as texts and not as numbers, as in the operator's printed lists. */
  private getSpecValues(match: PrematchMatch, group: BetPickGroup): (string | undefined)[] {
    const { betMap, params } = match;
    if (!betMap) return [group.handicapParam && params?.[group.handicapParam]];
    const values = group.tipTypes.flatMap((tipType) => Object.keys(betMap[tipType] ?? {}));
    return [...new Set(values)]
      .sort()
      .filter(
        (value) => !this.betPickGroupsService.isAllOddsNullForSpecValues(match, group, value),
      );
  }

  private getRow(
    match: PrematchMatch,
    group: BetPickGroup,
    specValue: string | undefined,
  ): MarketRow {
    const { betPickGroupsService, prematchBetService } = this;
    const shows = (position: string) => betPickGroupsService.showSpecValColumn(position, group);
    const text =
      betPickGroupsService.getSpecValueWithDisplaySpecifiers(match, specValue, group, true) ?? '';
    const showSpecVal = this.showsInside(match, group, specValue);
    const column = { group, columnCount: betPickGroupsService.getColumnCount(group) };
    const places = group.tipTypes.map((tipTypeCode): OddColumn[] => {
      const odd = match.betMap
        ? prematchBetService.getOddValueForSpecVal(match, tipTypeCode, specValue)
        : prematchBetService.getOddValue(match, tipTypeCode, group);
      const isLeftOut = odd === undefined && group.hidePicksWithoutOdd;
      return isLeftOut ? [] : [{ ...column, tipTypeCode, specValue, odd, showSpecVal }];
    });
    if (shows('C')) places[0]?.push({ ...column, specValue: text });
    return {
      specValue,
      cells: places.flat(),
      before: shows('L') ? text : undefined,
      after: shows('R') ? text : undefined,
    };
  }

  /** For groups that combine several markets: each pick brings a special value of its own. */
  private getPicks(match: PrematchMatch, group: BetPickGroup): MarketSection[] {
    const { picks = [], hidePicksWithoutOdd } = group;
    if (picks.length === 0) return [];
    const cells = picks
      .map(({ betPickCode, specValue }) => ({
        group,
        columnCount: this.betPickGroupsService.getColumnCount(group),
        showSpecVal: this.showsInside(match, group, specValue),
        tipTypeCode: betPickCode,
        specValue,
        odd: this.prematchBetService.getOddValueForSpecVal(match, betPickCode, specValue),
      }))
      .filter(({ odd }) => odd !== undefined || !hidePicksWithoutOdd);
    return [{ name: this.getName(match, group, picks[0].specValue), rows: [{ cells }] }];
  }

  private getName(
    { home, away, leagueName }: PrematchMatch,
    { name }: BetPickGroup,
    specValue: string | undefined,
  ): string {
    return this.prematchBetService.getBetPickOrGroupName(name, specValue, home, away, leagueName);
  }

  private showsInside(
    { betMap }: PrematchMatch,
    group: BetPickGroup,
    specValue: string | undefined,
  ): boolean {
    return !betMap && this.betPickGroupsService.showSpecValColumn('I', group) && isShown(specValue);
  }

  private getHeadValue(
    { betMap }: PrematchMatch,
    group: BetPickGroup,
    specValue: string | undefined,
  ): string | undefined {
    const isHere = !betMap && this.betPickGroupsService.showSpecValColumn('H', group);
    return isHere && isShown(specValue) ? specValue : undefined;
  }
}

function isShown(specValue: string | undefined): boolean {
  return specialValueKey(specValue) !== NO_SPECIAL_VALUE;
}
