import { Component, computed, inject } from '@angular/core';
import { HighlightedSportKey } from '../../../shared/highlighted-sport-key';
import { LiveUpcomingSportTreeService } from '../../state/live-upcoming-sport-tree.service';
import { SportChipsComponent } from './sport-chips.component';

/** The sports of the upcoming matches, in a column beside the page. */
@Component({
  selector: 'tq-live-upcoming-sport-tree',
  template: `
    @if (sports().length > 1) {
      <tq-sport-chips
        [sports]="sports()"
        [selected]="liveUpcomingSportTreeService.getSelectedSport()"
        [isRail]="true"
        (selectedChange)="liveUpcomingSportTreeService.publishSelectedUpcomingSport($event)"
      />
    }
  `,
  imports: [SportChipsComponent],
})
export class LiveUpcomingSportTreeComponent {
  protected readonly liveUpcomingSportTreeService = inject(LiveUpcomingSportTreeService);

  protected readonly sports = computed(() => [
    { id: HighlightedSportKey },
    ...this.liveUpcomingSportTreeService
      .getUpcomingSports()
      .map(({ sportTypeCode: id }) => ({ id })),
  ]);
}
