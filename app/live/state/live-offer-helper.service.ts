import { inject, Service } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { filter, Observable, take } from 'rxjs';
import { BaseRoutes } from '../../platform/base/page/base-routes';
import { StateValue } from '../../platform/base/state/state-value';
import { LiveMessageProcessorService } from '../../platform/live/live-message-processor.service';
import { LiveChangeAction } from '../../platform/live/live-records';
import { HighlightedSportKey } from '../../shared/highlighted-sport-key';
import { AppNavigationRoutes } from '../../shared/routes/app-navigation-routes';

/** What the player chose in the live offer, and how many matches are running. */
@Service()
export class LiveOfferHelperService {
  private readonly router = inject(Router);
  private readonly processor = inject(LiveMessageProcessorService);

  private readonly selectedSport = new StateValue<string | null>(null);
  private readonly favorites = new StateValue(false);
  private readonly matchesCount = new StateValue(0);

  constructor() {
    this.router.events
      .pipe(filter((event) => event instanceof NavigationEnd))
      .subscribe(({ urlAfterRedirects }) => {
        const places = [BaseRoutes.LIVE_OFFER, AppNavigationRoutes.KIOSK_LIVE_OFFER];
        if (!places.some((place) => urlAfterRedirects.includes(place))) {
          this.updateSelectedSport(HighlightedSportKey);
        }
      });
    this.isLiveOfferReadyObs().subscribe(() => this.countMatches());
    this.processor
      .getHeaderChangedObservable()
      .pipe(filter(({ action }) => action !== LiveChangeAction.CHANGED))
      .subscribe(() => {
        if (this.processor.isLiveOfferReady()) this.countMatches();
      });
  }

  /** Emits true once the first full load of the feed has ended, then completes. */
  isLiveOfferReadyObs(): Observable<boolean> {
    return this.processor.getInitEndMessageProceededObservable().pipe(filter(Boolean), take(1));
  }

  /** A sport key, "highlighted", or null while no page has chosen one. */
  getSelectedSport(): string | null {
    return this.selectedSport.get();
  }

  getSelectedSportAsObs(): Observable<string | null> {
    return this.selectedSport.changes;
  }

  updateSelectedSport(sport: string): void {
    if (sport !== this.selectedSport.get()) this.publishSelectedSport(sport);
  }

  publishSelectedSport(sport: string): void {
    this.selectedSport.publish(sport);
  }

  getFavorites(): boolean {
    return this.favorites.get();
  }

  publishFavorites(favorites: boolean): void {
    this.favorites.publish(favorites);
  }

  /** Number of running matches, also of those that no list shows. */
  getLiveMatchesCountAsObs(): Observable<number> {
    return this.matchesCount.changes;
  }

  private countMatches(): void {
    this.matchesCount.publish(this.processor.getLiveHeadersRunning().length);
  }
}
