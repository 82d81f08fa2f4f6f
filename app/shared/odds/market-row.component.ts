import { Component, computed, input } from '@angular/core';
import type { BetPickGroup } from '../../platform/offer/offer-records';
import { countColumns } from './placed-groups';
import { SpecialValueColumnComponent } from './special-value-column.component';

/** The odds of a market at one special value. The page places them inside, with the class "market-odds". */
@Component({
  selector: 'tq-market-row',
  template: `
    @if (before() !== undefined) {
      <tq-special-value-column [class]="'oddColCount' + columnCount()" [specialValue]="before()" />
    }
    <ng-content />
    @if (after() !== undefined) {
      <tq-special-value-column [class]="'oddColCount' + columnCount()" [specialValue]="after()" />
    }
  `,
  host: {
    class: 'market-row',
    '[class.market-row--many]': 'hasManyOdds()',
    '[class.market-row--before]': 'before() !== undefined',
    '[class.market-row--after]': 'after() !== undefined',
    '[style.--columns]': 'columnCount()',
  },
  imports: [SpecialValueColumnComponent],
})
export class MarketRowComponent {
  readonly group = input.required<BetPickGroup>();
  /** The special value left of the odds, if the group has a column for it there. */
  readonly before = input<string>();
  /** The same right of the odds. */
  readonly after = input<string>();

  protected readonly columnCount = computed(() => countColumns(this.group()));
  /** The group has more odds than fit into one line. */
  protected readonly hasManyOdds = computed(
    () => this.group().tipTypes.length > (this.group().picksPerRow ?? 0),
  );
}
