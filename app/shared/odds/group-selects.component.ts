import { Component, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { getGroupName } from '../../platform/offer/display-text';
import type { BetPickGroup } from '../../platform/offer/offer-records';
import { getChoices } from './placed-groups';

/** One select for each column of odds. A group that one column shows cannot be chosen for another. */
@Component({
  selector: 'tq-group-selects',
  template: `
    @for (group of selected(); track $index) {
      <select
        #select
        class="group-select"
        [id]="'highlights-bet-pick-group-select-' + $index"
        [attr.aria-label]="'offer.market_column' | translate: { column: $index + 1 }"
        (change)="choose($index, select.value)"
      >
        <!-- The browser's own label would push the arrow out when it is long. -->
        <button type="button" class="ellipsis" inert>{{ getGroupName(group) }}</button>
        @for (option of getChoices(groups(), selected(), group); track option.id) {
          <option [value]="option.id" [selected]="option.id === group.id">
            {{ getGroupName(option) }}
          </option>
        }
      </select>
    }
  `,
  styleUrl: './group-selects.component.css',
  imports: [TranslatePipe],
})
export class GroupSelectsComponent {
  readonly groups = input.required<BetPickGroup[]>();
  readonly selected = input.required<BetPickGroup[]>();
  readonly selectedChange = output<BetPickGroup[]>();

  protected readonly getChoices = getChoices;
  protected readonly getGroupName = getGroupName;

  protected choose(column: number, id: string): void {
    const group = this.groups().find((option) => String(option.id) === id);
    if (group) this.selectedChange.emit(this.selected().with(column, group));
  }
}
