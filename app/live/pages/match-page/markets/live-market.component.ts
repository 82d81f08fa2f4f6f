import { Component, computed, inject, input, output } from '@angular/core';
import { BetPickService } from '../../../../platform/offer/bet-pick.service';
import { fillSpecifiers, fillTemplate } from '../../../../platform/offer/display-text';
import type { BetPickGroup } from '../../../../platform/offer/offer-records';
import { MarketComponent } from '../../../../shared/odds/market.component';
import { MarketRowComponent } from '../../../../shared/odds/market-row.component';
import { firstLinesOf } from '../../../../shared/odds/more-markets.component';
import {
  countColumns,
  describeSpecialValue,
  showsSpecialValueAt,
} from '../../../../shared/odds/placed-groups';
import { SpecialValueColumnComponent } from '../../../../shared/odds/special-value-column.component';
import type { FollowedLiveMatch } from '../../../state/followed-live-match';
import { LiveOddComponent } from '../../odd/live-odd.component';

interface MarketSection {
  name: string;
  /** Special value that stands beside the name. */
  specValue?: string;
  /** Special values. Each has a row of odds. */
  lines: string[];
}

/** One market of a running match: a row of odds for each special value. */
@Component({
  selector: 'tq-live-market',
  templateUrl: './live-market.component.html',
  imports: [LiveOddComponent, MarketComponent, MarketRowComponent, SpecialValueColumnComponent],
})
export class LiveMarketComponent {
  private readonly betPickService = inject(BetPickService);

  readonly followed = input.required<FollowedLiveMatch>();
  readonly group = input.required<BetPickGroup>();
  readonly hasStar = input(true);
  readonly isFavorite = input(false);
  /** Shows only the odds, without the name of the market. */
  readonly showShortVersion = input(false);
  readonly favoriteToggled = output();

  /** The special values, sorted as texts like on the operator's printed lists. */
  private readonly lines = computed(
    () => {
      const { tipTypes } = this.group();
      const betMap = this.followed().betMap() ?? {};
      const values = new Set(tipTypes.flatMap((tipType) => Object.keys(betMap[tipType] ?? {})));
      return [...values]
        .sort()
        .filter((line) => tipTypes.some((tipType) => this.isOpen(tipType, line)));
    },
    { equal: (some, others) => some.join() === others.join() },
  );
  protected readonly columnCount = computed(() => countColumns(this.group()));
  private readonly drawnLines = firstLinesOf(() => this.lines().length);
  protected readonly sections = computed(() => {
    const sections: MarketSection[] = [];
    for (const line of this.lines().slice(0, this.drawnLines())) {
      const heading = this.headingFor(line);
      const last = sections.at(-1);
      // Neighbouring special values with the same heading share it.
      if (last?.name === heading.name && last.specValue === heading.specValue) {
        last.lines.push(line);
      } else sections.push({ ...heading, lines: [line] });
    }
    return sections;
  });

  protected shows(position: string): boolean {
    return showsSpecialValueAt(position, this.group());
  }

  protected textOf(line: string): string {
    const match = this.followed().match();
    return (
      (match && describeSpecialValue(this.betPickService, match, line, this.group(), true)) ?? ''
    );
  }

  protected tipTypesOf(line: string): number[] {
    const { tipTypes, hidePicksWithoutOdd } = this.group();
    return hidePicksWithoutOdd
      ? tipTypes.filter((tipType) => this.isOpen(tipType, line))
      : tipTypes;
  }

  private isOpen(tipType: number, line: string): boolean {
    return this.followed().openOdd(tipType, line) !== undefined;
  }

  /**
   * The operator decides for each market whether one heading stands above all its special values. If not,
   * each heading tells its own one, which may stand nowhere else.
   */
  private headingFor(line: string): Pick<MarketSection, 'name' | 'specValue'> {
    const { home = '', away = '', leagueName = '' } = this.followed().match() ?? {};
    const { name, displaySpecifiers, grouping } = this.group();
    if (grouping) return { name: fillTemplate(name, undefined, home, away, leagueName) };
    return {
      name: fillTemplate(name, line, home, away, leagueName),
      specValue: fillSpecifiers(displaySpecifiers, line, home, away, leagueName, true),
    };
  }
}
