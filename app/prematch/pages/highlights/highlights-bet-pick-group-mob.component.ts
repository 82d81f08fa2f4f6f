import { Component, input } from '@angular/core';
import type { HighlightList } from '../../state/highlight-list';
import { BetPickGroupFilterMobComponent } from '../../../shared/odds/bet-pick-group-filter-mob.component';

/** The market group whose odds a list of highlights shows on the phone. */
@Component({
  selector: 'tq-highlights-bet-pick-group-mob',
  template: `
    <tq-bet-pick-group-filter-mob
      [sport]="list().getSelectedSport() ?? ''"
      [groups]="list().getAllBpgs()"
      [selected]="list().getSelectedBpgs()[0]"
      (selectedChange)="list().updateSelectedBpgs([$event])"
    />
  `,
  imports: [BetPickGroupFilterMobComponent],
})
export class HighlightsBetPickGroupMobComponent {
  readonly list = input.required<HighlightList>();
}
