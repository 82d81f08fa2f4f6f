import { Component, input } from '@angular/core';
import type { HighlightList } from '../../state/highlight-list';
import { BetPickGroupFilterMobComponent } from '../../../shared/odds/bet-pick-group-filter-mob.component';

/** The market groups whose odds a list of highlights shows on the phone. */
@Component({
  selector: 'tq-highlights-bet-pick-group-mob',
  template: `
    <tq-bet-pick-group-filter-mob
      labelId="highlights-betpickgroup--filter-label"
      [isForHighlights]="true"
      [sport]="sport() ?? ''"
      [groups]="list().getAllBpgs(sport())"
      [selected]="list().getSelectedBpgs(sport())"
      (selectedChange)="list().updateSelectedBpgs(sport()!, $event)"
    />
  `,
  imports: [BetPickGroupFilterMobComponent],
})
export class HighlightsBetPickGroupMobComponent {
  readonly list = input.required<HighlightList>();
  readonly sport = input.required<string | undefined>();
}
