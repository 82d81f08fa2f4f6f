import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { LobbyHandlerService, overview } from '../../casino/state/lobby-handler.service';
import { LiveHighlightedMatchesScrollService } from '../../live/state/live-highlighted-matches-scroll.service';
import { LiveOfferHelperService } from '../../live/state/live-offer-helper.service';
import { LiveRouteService } from '../../live/state/live-route.service';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import { ToolbarItem } from '../../platform/start-up/toolbar-item';
import { ToolbarService } from '../../platform/start-up/toolbar.service';
import { OfferResetService } from '../../prematch/state/offer-reset.service';
import { HighlightedSportKey } from '../../shared/highlighted-sport-key';
import { AppNavigationRoutes } from '../../shared/routes/app-navigation-routes';

/** Opens the section of a tapped slot. A tap on the section that is already open resets it. */
@Service()
export class SlotNavigationService {
  private readonly router = inject(Router);
  private readonly navController = inject(NavController);
  private readonly toolbarService = inject(ToolbarService);
  private readonly viewTypeService = inject(ViewTypeService);
  private readonly offerResetService = inject(OfferResetService);
  private readonly liveOfferHelperService = inject(LiveOfferHelperService);
  private readonly liveRouteService = inject(LiveRouteService);
  private readonly liveScrollService = inject(LiveHighlightedMatchesScrollService);
  private readonly lobbyHandlerService = inject(LobbyHandlerService);

  goToRoute(slot: ToolbarItem): void {
    const { type, url = '' } = slot;
    if (type === 'DEFAULT') return this.handleDefaultRoute(url);
    if (this.isAt(AppNavigationRoutes.OFFER)) this.offerResetService.resetOffer();
    if (type === 'PROMO_URL') void this.navController.navigateForward(url);
    else if (type === 'LOBBY' && this.isOpen(url)) {
      this.lobbyHandlerService.choose(overview);
    } else if (!url || type === 'LOBBY' || !this.isAt(url)) {
      this.toolbarService.processToolbarNavigation(slot);
    }
  }

  private handleDefaultRoute(url: string): void {
    const isLive = url === AppNavigationRoutes.LIVE_OFFER;
    if (isLive) this.offerResetService.resetOffer();
    if (this.isAt(AppNavigationRoutes.LIVE_OFFER)) this.handleLiveOfferRoute();
    else if (isLive && this.viewTypeService.isViewTypeDesktop()) {
      this.liveOfferHelperService.publishFavorites(false);
      this.liveRouteService.publishSelectedRoute('OVERVIEW');
    }
    void this.navController.navigateForward(url);
  }

  private handleLiveOfferRoute(): void {
    this.liveScrollService.updateToggleSearchMode(false);
    if (this.viewTypeService.isViewTypeDesktop()) {
      this.liveRouteService.publishSelectedRoute('OVERVIEW');
    } else {
      this.liveOfferHelperService.publishSelectedSport(HighlightedSportKey);
      this.liveScrollService.updateScrollToTopLiveHighlightedMatches(true);
    }
  }

  /** The page itself or one below it. */
  private isAt(path: string): boolean {
    return this.router.url.includes(path);
  }

  /** Other lobbies of the same kind have the same path, followed by their code. */
  private isOpen(path: string): boolean {
    return path !== '' && this.router.url.split('?')[0].endsWith(path);
  }
}
