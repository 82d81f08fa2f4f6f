import { Component, inject, input } from '@angular/core';
import { HighlightType } from '../../state/highlight-type';
import type { OfferAddress } from '../../state/offer-place';
import { PrematchHighlightsService } from '../../state/prematch-highlights.service';
import { HighlightsMatchesOverviewComponent } from '../highlights/highlights-matches-overview.component';

/** The matches that begin next, at the end of the phone's start page. */
@Component({
  selector: 'tq-upcoming-matches',
  template: `<tq-highlights-matches-overview
    expandSection
    [componentType]="type"
    [sports]="sports()"
  />`,
  imports: [HighlightsMatchesOverviewComponent],
})
export class UpcomingMatchesComponent {
  readonly sports = input.required<OfferAddress['sports']>();

  protected readonly type = HighlightType.LAST_MIN;

  constructor() {
    inject(PrematchHighlightsService).getList(this.type).loadSports();
  }
}
