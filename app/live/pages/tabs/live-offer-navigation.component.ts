import { Component, computed, inject } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { KioskHandlerService } from '../../../shared/kiosk/kiosk-handler.service';
import { hasOfferFavorites } from '../../../shared/offer/has-offer-favorites';
import { OfferNavService } from '../../../shared/offer/offer-nav.service';
import { AppNavigationRoutes } from '../../../shared/routes/app-navigation-routes';
import { LiveMatchesService } from '../../state/live-matches.service';
import { LiveMultiviewService } from '../../state/live-multiview.service';
import { LiveRouteService, LiveOfferRoute } from '../../state/live-route.service';
import { LiveSpecialService } from '../../state/live-special.service';

interface Tab {
  name: string;
  /** The pages for which this tab is marked. */
  routes: LiveOfferRoute[];
  path: 'LIVE_OFFER' | 'LIVE_MULTIVIEW' | 'LIVE_SPECIAL_EMPTY' | 'LIVE_UPCOMING';
}

const tabs: Tab[] = [
  { name: 'live.overview.name', routes: ['OVERVIEW'], path: 'LIVE_OFFER' },
  { name: 'live.multiview.name', routes: ['MULTIVIEW'], path: 'LIVE_MULTIVIEW' },
  { name: 'live.eventview.name', routes: ['SPECIAL', 'EVENTVIEW'], path: 'LIVE_SPECIAL_EMPTY' },
  { name: 'betMenu.upcoming_title', routes: ['UPCOMING'], path: 'LIVE_UPCOMING' },
];

/** The tabs of the live section on the desktop. The tab of the open page is marked. */
@Component({
  selector: 'tq-live-offer-navigation',
  templateUrl: './live-offer-navigation.component.html',
  styleUrl: './live-offer-navigation.component.css',
  imports: [RouterLink, TranslatePipe],
})
export class LiveOfferNavigationComponent {
  private readonly liveMultiviewService = inject(LiveMultiviewService);
  private readonly liveRouteService = inject(LiveRouteService);
  private readonly liveSpecialService = inject(LiveSpecialService);
  private readonly offerNavService = inject(OfferNavService);
  private readonly isKiosk = inject(KioskHandlerService).isKioskMode();
  protected readonly liveMatchesService = inject(LiveMatchesService);
  protected readonly hasFavorites = hasOfferFavorites();
  protected readonly tabs = tabs;
  /** The tab of the multiview leads to the matches that the player has watched last. */
  protected readonly watched = computed(() => ({
    match: this.liveMultiviewService.getSelectedMatchCodes().join() || null,
  }));

  protected isOpen(...routes: LiveOfferRoute[]): boolean {
    return routes.includes(this.liveRouteService.getSelectedRoute());
  }

  protected getFavoritesPath(): string {
    return `/${AppNavigationRoutes.LIVE_FAVORITES}`;
  }

  protected getPath({ path }: Tab): string {
    // Its own address, so that a tap on the tab of the open match changes neither address nor history.
    if (path === 'LIVE_SPECIAL_EMPTY')
      return `/${this.offerNavService.getLiveSpecialRoute(this.liveSpecialService.getLastMatch()?.header)}`;
    return `/${AppNavigationRoutes[this.isKiosk ? (`KIOSK_${path}` as const) : path]}`;
  }
}
