import { computed, inject, Service, signal } from '@angular/core';
import { LiveMessageProcessorService } from '../../platform/live/live-message-processor.service';
import { LiveChangeAction, type LiveMatchHeader } from '../../platform/live/live-records';
import { FavoriteService } from '../../platform/offer/favorite.service';
import { OfferSortService } from '../../prematch/state/offer-sort.service';
import { HighlightedSportKey } from '../../shared/highlighted-sport-key';
import { LiveOfferHelperService } from './live-offer-helper.service';

/** A sport of the live offer, or "highlighted", which stands for all of them and counts nothing. */
export interface LiveSportCount {
  id: string;
  /** Running matches, also those that are not listed. */
  count: number;
}

/** So many rows a list of live matches shows first, and so many more each time. */
export const LiveListLoadStep = 20;

const shownStatuses = ['RUNNING', 'STOPPED'];

export function isDisplayable({
  showInLive,
  bettingAllowed,
  liveStatus,
}: LiveMatchHeader): boolean {
  return showInLive && bettingAllowed && shownStatuses.includes(liveStatus);
}

/** The running matches as the live lists show them, always in order. */
@Service()
export class LiveMatchesService {
  private readonly processor = inject(LiveMessageProcessorService);
  private readonly favoriteService = inject(FavoriteService);
  private readonly offerSortService = inject(OfferSortService);
  private readonly liveOfferHelperService = inject(LiveOfferHelperService);

  /** Codes of matches that came since the last refresh: they are listed whatever their flags say. */
  private readonly begun = signal<ReadonlySet<number>>(new Set());
  private readonly matches = computed(
    () => {
      const listed = this.processor
        .getLiveHeadersRunning()
        .filter((match) => this.begun().has(match.matchCode) || isDisplayable(match));
      return this.offerSortService.sortLiveMatches(listed);
    },
    // Most changes of a match leave it where it stands.
    { equal: haveSameItems },
  );
  private readonly sports = computed((): LiveSportCount[] => {
    const counts = new Map<string, number>();
    for (const { sport } of this.processor.getLiveHeadersRunning()) {
      counts.set(sport, (counts.get(sport) ?? 0) + 1);
    }
    const sports = [...counts].map(([id, count]) => ({ id, count }));
    return [{ id: HighlightedSportKey, count: 0 }, ...this.offerSortService.sortLiveSports(sports)];
  });
  private readonly matchesOfSport = computed(
    () => {
      const sport = this.liveOfferHelperService.getSelectedSport() ?? HighlightedSportKey;
      return this.matches().filter((match) => [match.sport, HighlightedSportKey].includes(sport));
    },
    { equal: haveSameItems },
  );
  private readonly favoritesCount = computed(
    () => this.processor.getLiveHeadersRunning().filter((match) => this.isFavorite(match)).length,
  );

  constructor() {
    this.processor.getHeaderChangedObservable().subscribe(({ action, matchCode }) => {
      if (action !== LiveChangeAction.ADDED || !this.processor.isLiveOfferReady()) return;
      this.begun.update((codes) => new Set(codes).add(matchCode));
    });
  }

  /** Lists again only what may be listed. */
  initLive(): void {
    if (this.begun().size > 0) this.begun.set(new Set());
  }

  getSports(): LiveSportCount[] {
    return this.sports();
  }

  /** Of all sports. */
  getLiveMatches(): LiveMatchHeader[] {
    return this.matches();
  }

  /** Of the chosen sport, or of all while none is chosen. */
  getLiveMatchesPerSport(): LiveMatchHeader[] {
    return this.matchesOfSport();
  }

  getFavoritesCount(): number {
    return this.favoritesCount();
  }

  isFavorite({ id }: LiveMatchHeader): boolean {
    return this.favoriteService.getLMFavoriteSet().has(String(id));
  }
}

function haveSameItems<T>(some: T[], others: T[]): boolean {
  return some.length === others.length && some.every((item, place) => item === others[place]);
}
