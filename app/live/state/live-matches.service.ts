import { computed, inject, Service } from '@angular/core';
import type { LiveMatchHeader } from '../../platform/live/live-records';
import { FavoriteService } from '../../platform/offer/favorite.service';
import { HighlightedSportKey } from '../../shared/highlighted-sport-key';
import { OfferSortService } from '../../shared/offer/offer-sort.service';
import { LiveOfferHelperService } from './live-offer-helper.service';

/** A sport of the live offer. The id "highlighted" stands for all sports; its count is always 0. */
export interface LiveSportCount {
  id: string;
  /** Number of matches that its list shows. */
  count: number;
}

/**
 * Number of rows that a list of live matches shows at first, and adds each time the
 * player reaches its end.
 */
export const LiveListLoadStep = 20;

/** The running matches as the live lists show them, always in order. */
@Service()
export class LiveMatchesService {
  private readonly favoriteService = inject(FavoriteService);
  private readonly offerSortService = inject(OfferSortService);
  private readonly liveOfferHelperService = inject(LiveOfferHelperService);

  private readonly matches = computed(
    () => this.offerSortService.sortLiveMatches([...this.liveOfferHelperService.getLiveHeaders()]),
    // Most changes of a match do not move it in the list. Lists then need no redraw.
    { equal: haveSameItems },
  );
  private readonly sports = computed((): LiveSportCount[] => {
    const counts = new Map<string, number>();
    for (const { sport } of this.matches()) {
      counts.set(sport, (counts.get(sport) ?? 0) + 1);
    }
    const sports = [...counts].map(([id, count]) => ({ id, count }));
    return [{ id: HighlightedSportKey, count: 0 }, ...this.offerSortService.sortLiveSports(sports)];
  });
  private readonly matchesPerSport = computed(
    () => {
      const sport = this.liveOfferHelperService.getSelectedSport() ?? HighlightedSportKey;
      return this.matches().filter((match) => [match.sport, HighlightedSportKey].includes(sport));
    },
    { equal: haveSameItems },
  );
  private readonly favoritesCount = computed(
    () => this.matches().filter((match) => this.isLiveMatchFavorite(match)).length,
  );

  getSports(): LiveSportCount[] {
    return this.sports();
  }

  /** The matches of the chosen sport, or of all sports. */
  getLiveMatchesPerSport(): LiveMatchHeader[] {
    return this.matchesPerSport();
  }

  /** The player's favourites among the matches of the chosen sport. */
  loadFavoriteMatches(): LiveMatchHeader[] {
    return this.matchesPerSport().filter((match) => this.isLiveMatchFavorite(match));
  }

  /** What a list shows. Other code knows the method by this misspelled name. */
  filterFavoriteMatches(onlyFavorites: boolean): LiveMatchHeader[] {
    return onlyFavorites ? this.loadFavoriteMatches() : this.getLiveMatchesPerSport();
  }

  getFavoritesCount(): number {
    return this.favoritesCount();
  }

  isLiveMatchFavorite({ id }: LiveMatchHeader): boolean {
    return this.favoriteService.getLMFavoriteSet().has(String(id));
  }
}

export function haveSameItems<T>(some: T[], others: T[]): boolean {
  return some.length === others.length && some.every((item, place) => item === others[place]);
}
