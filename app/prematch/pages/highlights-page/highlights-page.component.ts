import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { FavoritesHelperService } from '../../state/favorites-helper.service';
import { HighlightType } from '../../state/highlight-type';
import { ListRenewalService } from '../../state/list-renewal.service';
import { OfferPageType } from '../../state/offer-page-type';
import { PrematchHighlightsService } from '../../state/prematch-highlights.service';
import { HighlightsMatchesOverviewComponent } from '../highlights/highlights-matches-overview.component';
import { HighlightsMatchesOverviewDeskComponent } from '../highlights/highlights-matches-overview-desk.component';
import { OfferPage } from '../offer-page/offer-page';
import { OfferPageFrameComponent } from '../offer-page/offer-page-frame.component';

/** By the `origin` in the route data of these pages. */
const pages = {
  TOP: { type: HighlightType.TOP, pageType: OfferPageType.TOP_OFFER, banner: 'bannerTop' },
  BONUS: { type: HighlightType.BONUS, pageType: OfferPageType.BONUS_OFFER, banner: 'bannerBonus' },
  LAST_MINUTE: {
    type: HighlightType.LAST_MIN,
    pageType: OfferPageType.LAST_MIN,
    banner: 'bannerLastMinute',
  },
};

/** The page with all top matches, with all bonus tips, or with all matches that begin next. */
@Component({
  selector: 'tq-highlights-page',
  template: `
    <tq-offer-page-frame [banner]="page.banner" [hasFilters]="false">
      <!-- Deferred so that each device loads its own list only. -->
      @if (viewTypeService.isViewTypeMobile()) {
        @defer (on immediate) {
          <tq-highlights-matches-overview [componentType]="page.type" />
        }
      } @else {
        @defer (on immediate) {
          <tq-highlights-matches-overview-desk [componentType]="page.type" />
        }
      }
    </tq-offer-page-frame>
  `,
  providers: [ListRenewalService],
  imports: [
    HighlightsMatchesOverviewComponent,
    HighlightsMatchesOverviewDeskComponent,
    OfferPageFrameComponent,
  ],
})
export class HighlightsPageComponent extends OfferPage {
  protected readonly page =
    pages[inject(ActivatedRoute).snapshot.data['origin'] as keyof typeof pages];
  protected readonly pageType = this.page.pageType;

  constructor() {
    super();
    inject(PrematchHighlightsService).getList(this.page.type).loadSports();
    // The player may have come from the favourites, by a banner above them. They would be shown
    // in place of this list.
    if (this.viewTypeService.isViewTypeDesktop()) {
      inject(FavoritesHelperService).updatePrematchFavoritesToggled(false);
    }
  }
}
