/*
 * Puts sports, league groups and matches into the order in which lists show them. Each sort is a
 * chain of comparisons from offer-order, joined so that a result of 0 passes the decision to the
 * next one; moving a link changes which rule wins. The class keeps no order of its own. It reads
 * favourites, sport places and the view type when a sort runs, so a list has to be sorted again
 * after one of them changes.
 */
import { inject, Service } from '@angular/core';
import { compareNames } from '../../platform/base/page/compare-names';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import type { LiveMatchHeader } from '../../platform/live/live-records';
import { FavoriteService } from '../../platform/offer/favorite.service';
import type { PrematchMatch } from '../../platform/offer/offer-records';
import { TranslationsService } from '../../platform/start-up/translations.service';
import { HighlightedSportKey } from '../highlighted-sport-key';
import {
  Compare,
  compareCodes,
  compareFirst,
  compareKickOffs,
  compareLeagues,
  compareLiveSports,
  comparePlaces,
  compareTexts,
  OrderedMatch,
  OrderedResult,
} from './offer-order';

/** The matches of one sport, in a list with several sports. */
export interface SportBlock {
  sport: string;
  matches: PrematchMatch[];
}

const isHighlighted = ({ id }: { id: string }) => id === HighlightedSportKey;
/**
 * A result without a resultsType counts as not running.
 */
const isResultLive = ({ resultsType }: OrderedResult) => resultsType === 'LIVE';

/**
 * Sorts sports and matches. Each method sorts the given list in place and returns it. Items that compare
 * as equal keep their order.
 */
@Service()
export class OfferSortService {
  private readonly translationsService = inject(TranslationsService);
  private readonly favoriteService = inject(FavoriteService);
  private readonly viewTypeService = inject(ViewTypeService);

  /**
   * Two sports without a place compare as equal here, so they stay in the order of the given list.
   */
  sortSports(sports: string[], favoritesFirst = false): string[] {
    return sports.sort(
      (one, other) =>
        this.compareFavorites(one, other, favoritesFirst) || this.compareSports(one, other),
    );
  }

  /**
   * The highlighted entry is compared before the favourites, so even a favourite sport cannot pass
   * it.
   */
  sortSportCategories<T extends { id: string }>(sports: T[], favoritesFirst = false): T[] {
    return sports.sort(
      (one, other) =>
        compareFirst(isHighlighted)(one, other) ||
        this.compareFavorites(one.id, other.id, favoritesFirst) ||
        this.compareSports(one.id, other.id),
    );
  }

  /**
   * Neither favourites nor the highlighted key count here. Only the place does.
   */
  getSortedSports<T extends { id: string }>(sports: T[]): T[] {
    return sports.sort((one, other) => this.compareSports(one.id, other.id));
  }

  /**
   * Names settle the order of sports that have no place, and a sport without a translation record
   * is compared by its id. Unlike in the other methods, favourites lead unless the caller says
   * otherwise.
   */
  sortLiveSports<T extends { id: string }>(sports: T[], favoritesFirst = true): T[] {
    const nameOf = ({ id }: T) => this.translationsService.getSportByKey(id)?.name ?? id;
    return sports.sort(
      (one, other) =>
        compareFirst(isHighlighted)(one, other) ||
        this.compareFavorites(one.id, other.id, favoritesFirst) ||
        this.compareSports(one.id, other.id) ||
        compareNames(nameOf(one), nameOf(other)),
    );
  }

  /**
   * The favourites and the view type are read once before sorting, so all pairs are compared under
   * the same conditions.
   */
  sortLiveMatches<T extends LiveMatchHeader>(matches: T[]): T[] {
    const favoriteSports = this.favoriteService.sportFavoriteSet;
    const favorites = this.favoriteService.getLMFavoriteSet();
    const isMobile = this.viewTypeService.isViewTypeMobile();
    // The favourite ids are strings, and a Set does not match the number 2 with "2", hence the
    // conversion. Leagues without a place follow those that have one and are ordered by name.
    const withinSport: Compare<T> = (one, other) =>
      compareFirst<T>(({ id }) => isMobile && favorites.has(String(id)))(one, other) ||
      comparePlaces(one.leagueSortValue, other.leagueSortValue) ||
      compareNames(one.leagueName, other.leagueName) ||
      // "Serie A" and "Série A" are two leagues, whose matches must not mix.
      compareTexts(one.leagueName, other.leagueName) ||
      compareKickOffs(one, other) ||
      compareCodes(one, other);
    return matches.sort(
      (one, other) =>
        compareFirst<T>(({ sport }) => favoriteSports.has(sport))(one, other) ||
        (compareLiveSports(one, other) ?? withinSport(one, other)),
    );
  }

  sortByLeagues<T extends OrderedMatch>(matches: T[]): T[] {
    // Built once, before sorting, because it ranks all league tokens of the list. "Liga 2" and
    // "Liga 10" get the places 0 and 1, and each pair of matches then costs two lookups. Different
    // tokens have different places, so no two leagues mix.
    const byLeague = compareLeagues(matches);
    return matches.sort(
      (one, other) =>
        byLeague(one, other) || compareKickOffs(one, other) || compareCodes(one, other),
    );
  }

  /**
   * The league decides only between matches that kick off at the same time, and the code only
   * within one league.
   */
  sortByKickoffTime<T extends OrderedMatch>(matches: T[]): T[] {
    const byLeague = compareLeagues(matches);
    return matches.sort(
      (one, other) =>
        compareKickOffs(one, other) || byLeague(one, other) || compareCodes(one, other),
    );
  }

  /** Groups matches by sport. Inside a sport they are sorted by time. */
  groupBySport(matches: PrematchMatch[]): SportBlock[] {
    // The given list keeps its order, because the sorting happens on new arrays made from it.
    // Every sport here comes from a match, so no block is empty. The comparison by key keeps
    // sports without a place from depending on the order of the matches.
    return [...new Set(matches.map(({ sport }) => sport))]
      .sort((one, other) => this.compareSports(one, other) || compareTexts(one, other))
      .map((sport) => ({
        sport,
        matches: this.sortResultsByTime(matches.filter((match) => match.sport === sport)),
      }));
  }

  /**
   * League tokens are compared by their characters, so "Liga 10" comes before "Liga 2", unlike in
   * sortByKickoffTime.
   */
  sortResultsByTime<T extends OrderedResult>(results: T[]): T[] {
    return results.sort(
      (one, other) =>
        compareFirst(isResultLive)(one, other) ||
        compareKickOffs(one, other) ||
        compareTexts(one.leagueToken, other.leagueToken) ||
        compareCodes(one, other),
    );
  }

  /**
   * The league is compared first, so a running match leads only within its own league.
   */
  sortResultsByLeagues<T extends OrderedResult>(results: T[]): T[] {
    return results.sort(
      (one, other) =>
        compareTexts(one.leagueToken, other.leagueToken) ||
        compareFirst(isResultLive)(one, other) ||
        compareKickOffs(one, other) ||
        compareCodes(one, other),
    );
  }

  /**
   * Favourite league groups come first. The others follow in the order of `idOrder`; groups that are
   * missing there come before them.
   */
  sortCategoriesByFav<T extends { id: string }>(groups: T[], idOrder: string[]): T[] {
    const favorites = this.favoriteService.leagueGroupFavoriteSet;
    const placeOf = ({ id }: T) => idOrder.indexOf(id);
    // Favourites follow idOrder among themselves too. With the order 1, 2, 3 and the favourite 3,
    // the result is 3, 1, 2.
    return groups.sort(
      (one, other) =>
        compareFirst<T>(({ id }) => favorites.has(id))(one, other) || placeOf(one) - placeOf(other),
    );
  }

  /**
   * A sport that is unknown or has the place 0 comes after every sport with a place. For places 1
   * and 2 the result is -1, for 0 and 2 it is 1. Two sports without a place give 0, so callers
   * that need a fixed order add another comparison.
   */
  private compareSports(one: string, other: string): number {
    const placeOf = (sport: string) => this.translationsService.getSportByKey(sport)?.sortValue;
    return comparePlaces(placeOf(one), placeOf(other));
  }

  /**
   * When favourites are not wanted, 0 hands the decision to the next comparison in the chain.
   */
  private compareFavorites(one: string, other: string, isWanted: boolean): number {
    const favorites = this.favoriteService.sportFavoriteSet;
    return isWanted ? compareFirst<string>((sport) => favorites.has(sport))(one, other) : 0;
  }
}
