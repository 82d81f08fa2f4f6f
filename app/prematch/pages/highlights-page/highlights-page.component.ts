import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { HomeBannerComponent } from '../../../shared/banners/home-banner.component';
import { PageHeaderComponent } from '../../../shared/page-base/page-header.component';
import { SharedPageModule } from '../../../shared/page-base/shared-page-module';
import { HighlightType } from '../../state/highlight-type';
import { OfferPageType } from '../../state/offer-page-type';
import { PrematchHighlightsService } from '../../state/prematch-highlights.service';
import { HighlightsMatchesOverviewComponent } from '../highlights/highlights-matches-overview.component';
import { HighlightsMatchesOverviewDeskComponent } from '../highlights/highlights-matches-overview-desk.component';
import { OfferPage } from '../offer-page/offer-page';

/** By the origin that the paths of these pages carry. */
const kinds = {
  TOP: {
    type: HighlightType.TOP,
    title: 'title.top_matches',
    pageType: OfferPageType.TOP_OFFER,
    banner: 'bannerTop',
  },
  BONUS: {
    type: HighlightType.BONUS,
    title: 'title.bonus_tip',
    pageType: OfferPageType.BONUS_OFFER,
    banner: 'bannerBonus',
  },
  LAST_MINUTE: {
    type: HighlightType.LAST_MIN,
    title: 'matches_title_LAST',
    pageType: OfferPageType.LAST_MIN,
    banner: 'bannerLastMinute',
  },
};

/** All top matches, bonus tips or matches that begin next. */
@Component({
  selector: 'tq-highlights-page',
  template: `
    @let isMobile = viewTypeService.isViewTypeMobile();
    @if (isMobile) {
      <tq-page-header navigation />
    }
    <ion-content
      tqScrollbarDesign
      tqNestedIonContentScroll
      parentClass="app-container--nested-scroll"
      ionScrollListener
      [scrollEvents]="isMobile"
    >
      @if (isMobile) {
        <tq-home-banner [id]="kind.banner" />
        <tq-highlights-matches-overview
          [componentType]="kind.type"
          [title]="kind.title | translate"
        />
      } @else {
        <tq-highlights-matches-overview-desk [componentType]="kind.type" />
      }
    </ion-content>
  `,
  imports: [
    ...SharedPageModule,
    HighlightsMatchesOverviewComponent,
    HighlightsMatchesOverviewDeskComponent,
    HomeBannerComponent,
    PageHeaderComponent,
    TranslatePipe,
  ],
})
export class HighlightsPageComponent extends OfferPage {
  protected readonly kind =
    kinds[inject(ActivatedRoute).snapshot.data['origin'] as keyof typeof kinds];
  protected readonly pageType = this.kind.pageType;

  constructor() {
    super();
    inject(PrematchHighlightsService).getList(this.kind.type).loadSports();
  }
}
