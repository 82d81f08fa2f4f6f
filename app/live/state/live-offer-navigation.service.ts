import { inject, Service } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { filter, startWith } from 'rxjs';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import { HighlightedSportKey } from '../../shared/highlighted-sport-key';
import { OfferNavService } from '../../shared/offer/offer-nav.service';
import { AppNavigationRoutes } from '../../shared/routes/app-navigation-routes';
import { deepestRoute } from '../../shared/routes/deepest-route';
import { LiveHighlightedMatchesScrollService } from './live-highlighted-matches-scroll.service';
import { LiveOfferHelperService } from './live-offer-helper.service';
import { LiveOfferSearchService } from './live-offer-search.service';
import { LiveRouteService, LiveOfferRoute } from './live-route.service';

/** The `origin` in the route data of the pages that show a list. */
const listOrigins = ['LIVE-OFFER', 'FAVORITES'];

/**
 * Opens the lists of the live offer. What they show always depends on the address, so a reload, a link
 * and the back button lead to the same list.
 */
@Service()
export class LiveOfferNavigationService {
  private readonly router = inject(Router);
  private readonly viewTypeService = inject(ViewTypeService);
  private readonly offerNavService = inject(OfferNavService);
  private readonly liveHighlightedMatchesScrollService = inject(
    LiveHighlightedMatchesScrollService,
  );
  private readonly liveOfferHelperService = inject(LiveOfferHelperService);
  private readonly liveOfferSearchService = inject(LiveOfferSearchService);

  constructor() {
    // Each page tells when it enters. The frame around the first one is drawn before that.
    const { origin = 'SPECIAL' } = deepestRoute(this.router).data as { origin?: string };
    inject(LiveRouteService).publishSelectedRoute(
      origin === 'LIVE-OFFER' ? 'OVERVIEW' : (origin as LiveOfferRoute),
    );
    this.router.events
      .pipe(
        filter((event) => event instanceof NavigationEnd),
        startWith(undefined),
      )
      .subscribe(() => this.followAddress());
  }

  /** On the phone the favourites filter stays on while the player goes from sport to sport. */
  openSport(sport: string): void {
    const keepsFavorites = this.viewTypeService.isViewTypeMobile() && sport !== HighlightedSportKey;
    this.openList(sport, keepsFavorites && this.liveOfferHelperService.getFavorites());
  }

  /**
   * Replaces the history entry, so that going back leads to the page before the list and not to the
   * list without the filter.
   */
  toggleFavorites(): void {
    const sport = this.liveOfferHelperService.getSelectedSport() ?? HighlightedSportKey;
    this.openList(sport, !this.liveOfferHelperService.getFavorites(), true);
  }

  /** Where the player left the overview: at the sport that he has chosen there, or at all sports. */
  getOverviewPath(): string {
    return this.pathOf(
      this.liveOfferHelperService.getSelectedSport() ?? HighlightedSportKey,
      false,
    );
  }

  private openList(sport: string, favorites: boolean, replaceUrl = false): void {
    const state = { state: 'live' };
    void this.router.navigateByUrl(this.pathOf(sport, favorites), { replaceUrl, state });
  }

  private pathOf(sport: string, favorites: boolean): string {
    if (sport !== HighlightedSportKey) {
      const path = this.offerNavService.openLiveOfferSport(sport);
      return favorites ? `${path}?favorites=true` : path;
    }
    return favorites
      ? AppNavigationRoutes.LIVE_FAVORITES
      : this.offerNavService.navigateToLiveOffer();
  }

  private followAddress(): void {
    const { data, params, queryParamMap } = deepestRoute(this.router);
    const isList = listOrigins.includes(data['origin'] as string);
    // On the phone the results stay, so that the player can return to them from a match.
    const isBack = this.router.currentNavigation()?.trigger === 'popstate';
    if (this.viewTypeService.isViewTypeDesktop() || (isList && !isBack)) this.endSearch();
    if (!isList) return;
    this.liveOfferHelperService.publishFavorites(
      data['origin'] === 'FAVORITES' || queryParamMap.has('favorites'),
    );
    this.liveOfferHelperService.updateSelectedSport(
      (params['sport'] as string | undefined)?.toUpperCase() ?? HighlightedSportKey,
    );
  }

  private endSearch(): void {
    if (!this.liveOfferSearchService.getSearchMode()) return;
    this.liveOfferSearchService.resetSearch();
    this.liveHighlightedMatchesScrollService.updateToggleSearchMode(false);
  }
}
