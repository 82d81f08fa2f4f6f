import { inject, Service } from '@angular/core';
import { BetPickService } from '../../../platform/offer/bet-pick.service';
import type { BetPickGroup, PrematchMatch } from '../../../platform/offer/offer-records';
import { PrematchBetService } from '../../../platform/offer/prematch-bet.service';
import { BetPickGroupsService } from '../../state/bet-pick-groups.service';

/** One column in the odds of a row: an odd, or the special value of its group. */
export interface OddColumn {
  group: BetPickGroup;
  /** Number of columns of the whole group. They all have the same width. */
  columnCount: number;
  specValue?: string;
  /** Missing in the column that shows the special value. */
  tipTypeCode?: number;
  odd?: number;
  /** Text in brackets on a button without caption. */
  specifiers?: string;
  /** False when the special value must not follow the caption. */
  showSpecVal?: boolean;
}

export function haveSameOdds(some: OddColumn[], others: OddColumn[]): boolean {
  return (
    some.length === others.length &&
    some.every((column, place) => {
      const other = others[place];
      return (
        column.odd === other.odd &&
        column.specValue === other.specValue &&
        column.specifiers === other.specifiers &&
        column.tipTypeCode === other.tipTypeCode &&
        column.group === other.group
      );
    })
  );
}

/** Arranges the odds of a match in columns for the rows of the lists. */
@Service()
export class OddColumnsService {
  private readonly betPickService = inject(BetPickService);
  private readonly prematchBetService = inject(PrematchBetService);
  private readonly betPickGroupsService = inject(BetPickGroupsService);

  /**
   * Puts the odds of several groups into one line. The first group decides where
   * the special value stands.
   */
  getColumns(match: PrematchMatch, groups: readonly BetPickGroup[]): OddColumn[] {
    const [first] = groups;
    if (!first) return [];
    if (first.displayType === 'MM') return groups.flatMap((group) => this.getPicks(match, group));
    const shows = (position: string) =>
      this.betPickGroupsService.showSpecValColumn(position, first);
    const odds = groups.flatMap((group) => {
      const specValue = this.betPickGroupsService.getPMTopSpecValue(match, group, false);
      const line = this.getLine(match, group, specValue, shows('I'));
      return shows('C') ? line.toSpliced(1, 0, this.place(group, specValue)) : line;
    });
    const ofFirst = () =>
      this.place(first, this.betPickGroupsService.getPMTopSpecValue(match, first, false));
    return [...(shows('L') ? [ofFirst()] : []), ...odds, ...(shows('R') ? [ofFirst()] : [])];
  }

  private getPicks(match: PrematchMatch, group: BetPickGroup): OddColumn[] {
    const columnCount = this.betPickGroupsService.getColumnCount(group);
    return (group.picks ?? []).map(({ betPickCode, specValue }) => ({
      group,
      columnCount,
      specValue,
      tipTypeCode: betPickCode,
      odd: this.prematchBetService.getOddValueForSpecVal(match, betPickCode, specValue),
      specifiers: undefined,
    }));
  }

  private getLine(
    match: PrematchMatch,
    group: BetPickGroup,
    specValue: string | undefined,
    withSpecifiers: boolean,
  ): OddColumn[] {
    const columnCount = this.betPickGroupsService.getColumnCount(group);
    return (group.tipTypes ?? []).map((tipTypeCode) => ({
      group,
      columnCount,
      specValue,
      tipTypeCode,
      odd: this.prematchBetService.getOddValue(match, tipTypeCode, group),
      specifiers: withSpecifiers
        ? this.getSpecifiers(match, group, tipTypeCode, specValue)
        : undefined,
    }));
  }

  private place(group: BetPickGroup, specValue: string | undefined): OddColumn {
    return { group, columnCount: this.betPickGroupsService.getColumnCount(group), specValue };
  }

  private getSpecifiers(
    match: PrematchMatch,
    group: BetPickGroup,
    tipTypeCode: number,
    specValue: string | undefined,
  ): string | undefined {
    if (!match.betMap) return specValue;
    const { sport, home, away, leagueName } = match;
    const betPick = this.betPickService.getBetPickByKey(`${tipTypeCode}_${sport}`, group.id);
    return (
      betPick &&
      this.prematchBetService.getBetPickOrGroupName(
        betPick.displaySpecifiers,
        specValue,
        home,
        away,
        leagueName,
      )
    );
  }
}
