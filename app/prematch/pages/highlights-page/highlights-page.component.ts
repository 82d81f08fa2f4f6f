import { NgTemplateOutlet } from '@angular/common';
import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NamedPlaceComponent } from '../../../shared/named-place.component';
import { ListRenewalService } from '../../../shared/offer/list-renewal.service';
import { HighlightType } from '../../state/highlight-type';
import { PrematchHighlightsService } from '../../state/prematch-highlights.service';
import { HighlightsMatchesOverviewComponent } from '../highlights/highlights-matches-overview.component';
import { HighlightsMatchesOverviewDeskComponent } from '../highlights/highlights-matches-overview-desk.component';
import { OfferPage } from '../offer-page/offer-page';
import { OfferPageFrameComponent } from '../offer-page/offer-page-frame.component';

/** By the `origin` in the route data of these pages. */
const pages = {
  TOP: { type: HighlightType.TOP, banner: 'bannerTop' },
  BONUS: { type: HighlightType.BONUS, banner: 'bannerBonus' },
  LAST_MINUTE: { type: HighlightType.LAST_MIN, banner: 'bannerLastMinute' },
};

/** The page with all top matches, with all bonus tips, or with all matches that begin next. */
@Component({
  selector: 'tq-highlights-page',
  template: `
    @switch (page.type) {
      @case (HighlightType.TOP) {
        <tq-top-offer-page><ng-container [ngTemplateOutlet]="content" /></tq-top-offer-page>
      }
      @case (HighlightType.BONUS) {
        <tq-bonus-tip-offer><ng-container [ngTemplateOutlet]="content" /></tq-bonus-tip-offer>
      }
      @case (HighlightType.LAST_MIN) {
        <tq-last-minute-page><ng-container [ngTemplateOutlet]="content" /></tq-last-minute-page>
      }
    }
    <ng-template #content>
      <tq-offer-page-frame [banner]="page.banner" [hasFilters]="false">
        <!-- Deferred so that each device loads its own list only. -->
        @if (viewTypeService.isViewTypeMobile()) {
          @defer (on immediate) {
            <tq-highlights-matches-overview
              [componentType]="page.type"
              [sports]="address()?.sports"
            />
          }
        } @else {
          @defer (on immediate) {
            <tq-highlights-matches-overview-desk
              [componentType]="page.type"
              [sports]="address()?.sports"
            />
          }
        }
      </tq-offer-page-frame>
    </ng-template>
  `,
  providers: [ListRenewalService],
  imports: [
    HighlightsMatchesOverviewComponent,
    HighlightsMatchesOverviewDeskComponent,
    NamedPlaceComponent,
    NgTemplateOutlet,
    OfferPageFrameComponent,
  ],
})
export class HighlightsPageComponent extends OfferPage {
  protected readonly HighlightType = HighlightType;
  protected readonly page =
    pages[inject(ActivatedRoute).snapshot.data['origin'] as keyof typeof pages];

  constructor() {
    super();
    inject(PrematchHighlightsService).getList(this.page.type).loadSports();
  }
}
