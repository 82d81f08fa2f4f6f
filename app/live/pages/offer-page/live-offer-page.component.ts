import {
  afterRenderEffect,
  Component,
  computed,
  effect,
  inject,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { filter, skip } from 'rxjs';
import { ViewTypeService } from '../../../platform/base/page/view-type.service';
import { LiveMessageProcessorService } from '../../../platform/live/live-message-processor.service';
import { LastActivityService } from '../../../shared/activity/last-activity.service';
import { reportFirstScreen } from '../../../shared/after-first-screen';
import { FavToggleComponent } from '../../../shared/fav-toggle/fav-toggle.component';
import { HighlightedSportKey } from '../../../shared/highlighted-sport-key';
import { KioskHandlerService } from '../../../shared/kiosk/kiosk-handler.service';
import { NamedPlaceComponent } from '../../../shared/named-place.component';
import { PageFrameComponent } from '../../../shared/page-base/page-frame.component';
import { SearchComponent } from '../../../shared/search/search.component';
import { LiveHighlightedMatchesScrollService } from '../../state/live-highlighted-matches-scroll.service';
import { LiveMatchesService } from '../../state/live-matches.service';
import { LiveOfferHelperService } from '../../state/live-offer-helper.service';
import { LiveOfferNavigationService } from '../../state/live-offer-navigation.service';
import { LiveOfferSearchService } from '../../state/live-offer-search.service';
import { LiveRouteService } from '../../state/live-route.service';
import { LiveBreadcrumbsComponent } from '../breadcrumbs/live-breadcrumbs.component';
import { LiveMatchListComponent } from '../match-list/live-match-list.component';
import { LiveSearchedMatchesComponent } from '../search/live-searched-matches.component';
import { LiveSportsComponent } from '../sports/live-sports.component';
import { LiveListNameComponent } from './live-list-name.component';

/** The running matches of all sports, or of the chosen one. */
@Component({
  selector: 'tq-live-offer-page',
  templateUrl: './live-offer-page.component.html',
  styleUrl: './live-offer-page.component.css',
  imports: [
    FavToggleComponent,
    LiveBreadcrumbsComponent,
    LiveListNameComponent,
    LiveMatchListComponent,
    LiveSearchedMatchesComponent,
    LiveSportsComponent,
    NamedPlaceComponent,
    PageFrameComponent,
    SearchComponent,
    TranslatePipe,
  ],
})
export class LiveOfferPageComponent {
  private readonly liveRouteService = inject(LiveRouteService);
  private readonly processor = inject(LiveMessageProcessorService);
  private readonly scrollService = inject(LiveHighlightedMatchesScrollService);
  protected readonly viewTypeService = inject(ViewTypeService);
  protected readonly liveMatchesService = inject(LiveMatchesService);
  protected readonly liveOfferHelperService = inject(LiveOfferHelperService);
  protected readonly liveOfferNavigationService = inject(LiveOfferNavigationService);
  protected readonly liveOfferSearchService = inject(LiveOfferSearchService);

  protected readonly isReady = computed(() => this.processor.isLiveOfferReady());
  /** Undefined while the list shows all sports. */
  protected readonly chosenSport = computed(() => {
    const sport = this.liveOfferHelperService.getSelectedSport();
    return sport && sport !== HighlightedSportKey ? sport : undefined;
  });
  protected readonly matches = computed(() =>
    this.liveMatchesService.filterFavoriteMatches(this.liveOfferHelperService.getFavorites()),
  );
  protected readonly route = computed(() =>
    this.liveOfferHelperService.getFavorites() ? 'FAVORITES' : 'OVERVIEW',
  );
  protected readonly isSearchOpen = signal(false);
  private readonly isOnScreen = signal(false);
  private readonly frame = viewChild(PageFrameComponent);

  constructor() {
    effect(() => {
      if (this.isOnScreen()) this.liveRouteService.publishSelectedRoute(this.route());
    });
    effect(() => {
      if (this.isReady() && this.matches().length === 0) reportFirstScreen();
    });
    effect(() => {
      this.chosenSport();
      untracked(() => this.frame()?.scrollToTop());
    });
    const kioskHandlerService = inject(KioskHandlerService);
    afterRenderEffect(() => {
      if (this.isReady() && !this.chosenSport()) {
        kioskHandlerService.sendLiveOfferReadyMessageToKiosk();
      }
    });
    inject(LastActivityService)
      .getLastActivityAsObs()
      .pipe(skip(1), takeUntilDestroyed())
      .subscribe(() => this.liveOfferHelperService.initLive());
    this.scrollService
      .getScrollToTopLiveHighlightedMatchesAsObs()
      .pipe(filter(Boolean), takeUntilDestroyed())
      .subscribe(() => this.scrollToTop());
  }

  /** The page stack calls it each time the page shows. */
  ionViewWillEnter(): void {
    this.isOnScreen.set(true);
    this.liveOfferHelperService.initLive();
  }

  ionViewWillLeave(): void {
    this.isOnScreen.set(false);
  }

  private scrollToTop(): void {
    this.scrollService.updateScrollToTopLiveHighlightedMatches(false);
    this.frame()?.scrollToTop();
  }
}
