import { Component, computed, inject, ViewEncapsulation } from '@angular/core';
import { HighlightedSportKey } from '../../../shared/highlighted-sport-key';
import { SportChipsComponent } from '../../../shared/sport-chips/sport-chips.component';
import { LiveUpcomingSportTreeService } from '../../state/live-upcoming-sport-tree.service';

/** The sports of the upcoming matches, in a column beside the page. */
@Component({
  selector: 'tq-live-upcoming-sport-tree',
  template: `
    @if (sports().length > 1) {
      <tq-sport-chips
        class="sport-rail"
        iconClass="sport-shape-"
        [sports]="sports()"
        [selected]="liveUpcomingSportTreeService.getSelectedSport()"
        (selectedChange)="liveUpcomingSportTreeService.publishSelectedUpcomingSport($event)"
      />
    }
  `,
  styleUrl: './sport-rail.css',
  // The buttons belong to the strip.
  encapsulation: ViewEncapsulation.None,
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
