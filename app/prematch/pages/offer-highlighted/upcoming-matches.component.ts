import { Component, inject } from '@angular/core';
import { HighlightType } from '../../state/highlight-type';
import { PrematchHighlightsService } from '../../state/prematch-highlights.service';
import { HighlightsMatchesOverviewComponent } from '../highlights/highlights-matches-overview.component';

/** The matches that begin next, at the end of the phone's start page. */
@Component({
  selector: 'tq-upcoming-matches',
  template: `<tq-highlights-matches-overview expandSection [componentType]="type" />`,
  imports: [HighlightsMatchesOverviewComponent],
})
export class UpcomingMatchesComponent {
  protected readonly type = HighlightType.LAST_MIN;

  constructor() {
    inject(PrematchHighlightsService).getList(this.type).loadSports();
  }
}
