import { Component, computed, effect, inject, signal } from '@angular/core';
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
import { SearchComponent } from '../../../shared/search/search.component';
import { LiveMatchesService } from '../../state/live-matches.service';
import { LiveOfferHelperService } from '../../state/live-offer-helper.service';
import { LiveOfferNavService } from '../../state/live-offer-nav.service';
import { LiveBreadcrumbsComponent } from '../breadcrumbs/live-breadcrumbs.component';
import { LiveOfferNavigationService } from '../../state/live-offer-navigation.service';
import { LiveOfferSearchService } from '../../state/live-offer-search.service';
import { LiveMatchListComponent } from '../match-list/live-match-list.component';
import { LiveSearchedMatchesComponent } from '../search/live-searched-matches.component';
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
    LiveSearchedMatchesComponent,
    LiveSportsComponent,
    PageHeaderComponent,
    ScrollToTopComponent,
    SearchComponent,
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
  protected readonly liveOfferNavigationService = inject(LiveOfferNavigationService);
  protected readonly liveOfferSearchService = inject(LiveOfferSearchService);

  protected readonly firstScreenStands = firstScreenStands;
  protected readonly showStorifyMe = !!inject(StorifyMeService).getStorifyMeProperties('LIVE');
  protected readonly isReady = computed(() => this.processor.isLiveOfferReady());
  /** Undefined while the list shows all sports. */
  protected readonly chosenSport = computed(() => {
    const sport = this.liveOfferHelperService.getSelectedSport();
    return sport && sport !== HighlightedSportKey ? sport : undefined;
  });
  protected readonly matches = computed(() =>
    this.liveMatchesService.getListedMatches(this.liveOfferHelperService.getFavorites()),
  );
  protected readonly route = computed(() =>
    this.liveOfferHelperService.getFavorites() ? 'FAVORITES' : 'OVERVIEW',
  );
  protected readonly isSearchOpen = signal(false);
  private readonly isOnScreen = signal(false);

  constructor() {
    super();
    effect(() => {
      if (this.isOnScreen()) this.liveOfferNavService.publishSelectedRoute(this.route());
    });
  }

  /** The page stack calls it each time the page shows. */
  ionViewWillEnter(): void {
    this.isOnScreen.set(true);
    this.liveMatchesService.initLive();
  }

  ionViewWillLeave(): void {
    this.isOnScreen.set(false);
  }
}
