import { Component, computed, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ViewTypeService } from '../../../platform/base/view-type.service';
import { LiveMessageProcessorService } from '../../../platform/live/live-message-processor.service';
import { StorifyMeService } from '../../../platform/start-up/storify-me.service';
import { firstScreenStands } from '../../../shared/after-first-screen';
import { HomeBannerComponent } from '../../../shared/banners/home-banner.component';
import { StorifymeComponent } from '../../../shared/banners/storifyme.component';
import { HighlightedSportKey } from '../../../shared/highlighted-sport-key';
import { BaseNavComponent } from '../../../shared/page-base/base-nav.component';
import { PageHeaderComponent } from '../../../shared/page-base/page-header.component';
import { SharedPageModule } from '../../../shared/page-base/shared-page-module';
import { ScrollToTopComponent } from '../../../shared/scrolling/scroll-to-top.component';
import { LiveMatchesService } from '../../state/live-matches.service';
import { LiveOfferHelperService } from '../../state/live-offer-helper.service';
import { LiveOfferNavService } from '../../state/live-offer-nav.service';
import { LiveBreadcrumbsComponent } from '../breadcrumbs/live-breadcrumbs.component';
import { LiveMatchListComponent } from '../match-list/live-match-list.component';
import { LiveSportsComponent } from '../sports/live-sports.component';

/** The running matches of all sports, or of the chosen one. */
@Component({
  selector: 'tq-live-offer-page',
  templateUrl: './live-offer-page.component.html',
  styleUrls: ['../../../shared/fav-toggle.css', './live-offer-page.component.css'],
  imports: [
    ...SharedPageModule,
    HomeBannerComponent,
    LiveBreadcrumbsComponent,
    LiveMatchListComponent,
    LiveSportsComponent,
    PageHeaderComponent,
    ScrollToTopComponent,
    StorifymeComponent,
    TranslatePipe,
  ],
})
export class LiveOfferPageComponent extends BaseNavComponent {
  private readonly liveOfferNavService = inject(LiveOfferNavService);
  private readonly processor = inject(LiveMessageProcessorService);
  protected readonly viewTypeService = inject(ViewTypeService);
  protected readonly liveMatchesService = inject(LiveMatchesService);
  protected readonly liveOfferHelperService = inject(LiveOfferHelperService);

  protected readonly firstScreenStands = firstScreenStands;
  protected readonly showStorifyMe = !!inject(StorifyMeService).getStorifyMeProperties('LIVE');
  protected readonly isReady = computed(() => this.processor.isLiveOfferReady());
  /** Undefined while the list shows all sports. */
  protected readonly chosenSport = computed(() => {
    const sport = this.liveOfferHelperService.getSelectedSport();
    return sport && sport !== HighlightedSportKey ? sport : undefined;
  });
  protected readonly matches = computed(() => {
    const matches = this.liveMatchesService.getLiveMatchesPerSport();
    return this.liveOfferHelperService.getFavorites()
      ? matches.filter((match) => this.liveMatchesService.isFavorite(match))
      : matches;
  });

  /** The page stack calls it each time the page shows. */
  ionViewWillEnter(): void {
    this.liveOfferNavService.publishSelectedRoute('OVERVIEW');
    this.liveMatchesService.initLive();
  }

  protected toggleFavorites(): void {
    this.liveOfferHelperService.publishFavorites(!this.liveOfferHelperService.getFavorites());
  }
}
