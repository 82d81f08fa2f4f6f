import { computed, inject, Service, signal } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router } from '@angular/router';
import { filter, Observable } from 'rxjs';
import { BaseRoutes } from '../../platform/base/page/base-routes';
import { StateValue } from '../../platform/base/state/state-value';
import { LiveMessageProcessorService } from '../../platform/live/live-message-processor.service';
import {
  isDisplayable,
  LiveChangeAction,
  type LiveMatchHeader,
} from '../../platform/live/live-records';
import { HighlightedSportKey } from '../../shared/highlighted-sport-key';
import { AppNavigationRoutes } from '../../shared/routes/app-navigation-routes';

/** What the player chose in the live offer, and which matches it lists. */
@Service()
export class LiveOfferHelperService {
  private readonly router = inject(Router);
  private readonly processor = inject(LiveMessageProcessorService);

  private readonly selectedSport = new StateValue<string | null>(null);
  private readonly favorites = new StateValue(false);
  /** Codes of matches that began after the last refresh: they are listed before their betting opens. */
  private readonly begun = signal<ReadonlySet<number>>(new Set());
  private readonly listed = computed(() =>
    this.processor
      .getLiveHeadersRunning()
      .filter(
        (match) => isDisplayable(match) || (match.showInLive && this.begun().has(match.matchCode)),
      ),
  );
  private readonly matchesCount = toObservable(computed(() => this.listed().length));

  constructor() {
    this.router.events
      .pipe(filter((event) => event instanceof NavigationEnd))
      .subscribe(({ urlAfterRedirects }) => {
        const places = [BaseRoutes.LIVE_OFFER, AppNavigationRoutes.KIOSK_LIVE_OFFER];
        if (!places.some((place) => urlAfterRedirects.includes(place))) {
          this.updateSelectedSport(HighlightedSportKey);
        }
      });
    this.processor.getHeaderChangedObservable().subscribe(({ action, matchCode }) => {
      if (action !== LiveChangeAction.ADDED || !this.processor.isLiveOfferReady()) return;
      this.begun.update((codes) => new Set(codes).add(matchCode));
    });
  }

  /**
   * Refreshes the lists: matches that have begun since the last refresh now stay only if betting on them
   * is open.
   */
  initLive(): void {
    if (this.begun().size > 0) this.begun.set(new Set());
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

  /** The matches that the live offer lists, of all sports and in the order of the feed. */
  getLiveHeaders(): LiveMatchHeader[] {
    return this.listed();
  }

  /** Their number. */
  getLiveMatchesCountAsObs(): Observable<number> {
    return this.matchesCount;
  }
}
