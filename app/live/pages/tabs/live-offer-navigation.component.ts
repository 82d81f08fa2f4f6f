import { Component, computed, inject } from '@angular/core';
import { Params, RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { HighlightedSportKey } from '../../../shared/highlighted-sport-key';
import { KioskHandlerService } from '../../../shared/kiosk/kiosk-handler.service';
import { hasOfferFavorites } from '../../../shared/offer/has-offer-favorites';
import { OfferNavService } from '../../../shared/offer/offer-nav.service';
import { AppNavigationRoutes } from '../../../shared/routes/app-navigation-routes';
import { LiveMatchesService } from '../../state/live-matches.service';
import { LiveMultiviewService } from '../../state/live-multiview.service';
import { LiveOfferNavigationService } from '../../state/live-offer-navigation.service';
import { LiveRouteService, LiveOfferRoute } from '../../state/live-route.service';
import { LiveSpecialService } from '../../state/live-special.service';
import { LiveUpcomingSportTreeService } from '../../state/live-upcoming-sport-tree.service';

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
  private readonly liveOfferNavigationService = inject(LiveOfferNavigationService);
  private readonly liveRouteService = inject(LiveRouteService);
  private readonly liveSpecialService = inject(LiveSpecialService);
  private readonly liveUpcomingSportTreeService = inject(LiveUpcomingSportTreeService);
  private readonly offerNavService = inject(OfferNavService);
  private readonly isKiosk = inject(KioskHandlerService).isKioskMode();
  protected readonly liveMatchesService = inject(LiveMatchesService);
  protected readonly hasFavorites = hasOfferFavorites();
  protected readonly tabs = tabs;
  /** Each tab leads to what the player has chosen there last. */
  protected readonly choices = computed((): Partial<Record<Tab['path'], Params>> => {
    const sport = this.liveUpcomingSportTreeService.getSelectedSport();
    return {
      LIVE_MULTIVIEW: { match: this.liveMultiviewService.getSelectedMatchCodes().join() || null },
      LIVE_UPCOMING: { sport: sport === HighlightedSportKey ? null : sport },
    };
  });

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
    if (path === 'LIVE_OFFER') return `/${this.liveOfferNavigationService.getOverviewPath()}`;
    return `/${AppNavigationRoutes[this.isKiosk ? (`KIOSK_${path}` as const) : path]}`;
  }
}
