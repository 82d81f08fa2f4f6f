import { computed, effect, inject, linkedSignal, Service, signal } from '@angular/core';
import { toLocalDay } from '../../platform/base/figures/local-time';
import { FavoriteService } from '../../platform/offer/favorite.service';
import { formsOf, toMatchFilter } from '../../platform/results/match-filter';
import type { ResultMatch } from '../../platform/results/result-match';
import { TranslationsService } from '../../platform/start-up/translations.service';
import { nextTask } from '../../shared/next-task';
import { OfferSortType } from '../../shared/offer/offer-sort-type';
import { OfferSortService } from '../../shared/offer/offer-sort.service';
import { DayResultsService } from './day-results.service';
import { FavoriteDay, toFavoriteDay } from './favorite-day';
import { daysAgo, fromDayText, fromLocalDay, RESULT_DAYS_BACK, toDayText } from './result-days';
import { ResultsAddressService, ResultsPlace } from './results-address.service';
import { filterResults, isInLiveOffer, ResultsMap } from './results-map';

export const ResultsSort = { ALL: 0, LIVE: 1, FAV: 2 } as const;
export type ResultsSort = (typeof ResultsSort)[keyof typeof ResultsSort];

/** A search that prepares for longer than this lets the browser react in between. */
const pieceMs = 30;

/**
 * What the results page shows. Day and sport stand in its address, the loaded matches in `DayResultsService`.
 * Here are only the choices that have no place in the address: list filter, order and search. All lists are
 * computed from these three.
 */
@Service()
export class ResultsHelperService {
  private readonly dayResultsService = inject(DayResultsService);
  private readonly favoriteService = inject(FavoriteService);
  private readonly offerSortService = inject(OfferSortService);
  private readonly resultsAddressService = inject(ResultsAddressService);
  private readonly translationsService = inject(TranslationsService);

  private readonly searchTerm = signal('');
  /** The latest text to search for. It becomes the search term when the names of the day are prepared. */
  private wantedTerm = '';
  private readonly sort = signal<OfferSortType>(OfferSortType.TIME);
  /**
   * Only today has live matches, and favourites belong to no day or sport. So the choice of another day ends
   * both lists, and that of a sport the favourites.
   */
  private readonly listFilter = linkedSignal<ResultsPlace, ResultsSort>({
    source: () => this.resultsAddressService.getPlace(),
    computation: (_, before) =>
      before?.value === ResultsSort.LIVE && this.resultsAddressService.isToday()
        ? ResultsSort.LIVE
        : ResultsSort.ALL,
  });

  private readonly selectedDay = computed(() =>
    this.dayResultsService.getDay(this.getSelectedDateAsValue()),
  );
  private readonly liveResults = computed(() => {
    const today = this.isLive()
      ? this.selectedDay()
      : this.dayResultsService.getDay(toDayText(daysAgo(0)));
    return filterResults(today.results(), isInLiveOffer);
  });
  /** What the list filter leaves, before a search. */
  private readonly listed = computed(() =>
    this.isLive() ? this.liveResults() : this.selectedDay().results(),
  );
  private readonly foundOfDay = computed(() => this.findIn(this.selectedDay().results()));
  private readonly foundLive = computed(() => this.findIn(this.liveResults()));
  private readonly selectedSport = computed(() => {
    const { sport } = this.resultsAddressService.getPlace();
    const isSport =
      sport && (this.hasResults(sport) || this.translationsService.getSportByKey(sport));
    return isSport ? sport : this.listed()?.keys().next().value;
  });
  private readonly matches = computed(() => {
    const matches = [...(this.getShownResults()?.get(this.selectedSport() ?? '') ?? [])];
    return this.sort() === OfferSortType.TIME
      ? this.offerSortService.sortResultsByTime(matches)
      : this.offerSortService.sortResultsByLeagues(matches);
  });

  constructor() {
    // Also beside the favourites, which load their own days: the tree shows the sports of this one.
    this.dayResultsService.follow(() => this.getSelectedDateAsValue());
    effect(() => {
      const { sport } = this.resultsAddressService.getPlace();
      const isNonsense = sport && this.listed() && sport !== this.selectedSport();
      if (isNonsense && this.resultsAddressService.isOpen()) {
        void this.resultsAddressService.open({ sport: undefined });
      }
    });
  }

  /** Called by each visit of the page, because matches have begun and ended since the last one. */
  init(): void {
    if (!this.isLoading()) this.dayResultsService.renew();
  }

  /** "dd.MM.yyyy." */
  getSelectedDateAsValue(): string {
    return toDayText(fromLocalDay(this.resultsAddressService.getPlace().day));
  }

  /** Opens another day, which is written "dd.MM.yyyy.". */
  updateSelectedDate(date: string): void {
    if (date === this.getSelectedDateAsValue()) return;
    void this.resultsAddressService.open({ day: toLocalDay(fromDayText(date)) });
  }

  /** The sport of the address, or the first one of the list. */
  getSelectedSportAsValue(): string | undefined {
    return this.selectedSport();
  }

  updateSelectedSport(sport: string): void {
    if (sport !== this.selectedSport()) void this.resultsAddressService.open({ sport });
    else if (this.isFavorites()) this.listFilter.set(ResultsSort.ALL);
  }

  isLoading(): boolean {
    const { request, results } = this.selectedDay();
    return request.isLoading() || !(results() || request.hasFailed());
  }

  hasFailed(): boolean {
    return this.selectedDay().request.hasFailed();
  }

  /** What is found of the selected day, whatever the list filter is. */
  getResultsMapAsValue(): ResultsMap | undefined {
    return this.foundOfDay();
  }

  /** What is found of the matches that are live now. Undefined until today is loaded. */
  getLiveResultMap(): ResultsMap | undefined {
    return this.foundLive();
  }

  /** What the list filter and the search leave. Undefined until the day is loaded. */
  getShownResults(): ResultsMap | undefined {
    return this.isLive() ? this.foundLive() : this.foundOfDay();
  }

  /** The shown matches of the selected sport, in the chosen order. */
  getMatches(): ResultMatch[] {
    return this.matches();
  }

  getSortAsValue(): OfferSortType {
    return this.sort();
  }

  updateSort(sort: OfferSortType): void {
    this.sort.set(sort);
  }

  getResultsSortAsValue(): ResultsSort {
    return this.listFilter();
  }

  async updateResultsSort(listFilter: ResultsSort): Promise<void> {
    if (listFilter === ResultsSort.LIVE) {
      if (this.resultsAddressService.isToday()) this.init();
      else if (!(await this.resultsAddressService.open({ day: toLocalDay(daysAgo(0)) }))) return;
    }
    this.listFilter.set(listFilter);
  }

  isLive(): boolean {
    return this.listFilter() === ResultsSort.LIVE;
  }

  isFavorites(): boolean {
    return this.listFilter() === ResultsSort.FAV;
  }

  getSearchTermAsValue(): string {
    return this.searchTerm();
  }

  /**
   * An empty text ends the search. The first search in a day with many matches begins a moment later,
   * because all their names must be prepared for it.
   */
  async updateSearchTerm(term: string): Promise<void> {
    this.wantedTerm = term;
    const isFirst = term && !this.searchTerm();
    const unprepared = isFirst ? [...(this.selectedDay().results()?.values() ?? [])].flat() : [];
    let begin = performance.now();
    for (const match of unprepared) {
      formsOf(match);
      if (performance.now() - begin < pieceMs) continue;
      await nextTask();
      if (term !== this.wantedTerm) return;
      begin = performance.now();
    }
    this.searchTerm.set(term);
    if (term) this.listFilter.set(ResultsSort.ALL);
  }

  /** The days with favourite matches, the latest first. */
  getFavDays(): FavoriteDay[] {
    const favorites = this.favoriteService.matchFavoriteMap;
    return Array.from({ length: RESULT_DAYS_BACK + 1 }, (_, days) =>
      toFavoriteDay(daysAgo(days)),
    ).filter(({ formattedDay }) => favorites.has(formattedDay));
  }

  /** The number of favourite matches of these days. */
  getFavSize(): number {
    const favorites = this.favoriteService.matchFavoriteMap;
    return this.getFavDays().reduce(
      (sum, { formattedDay }) => sum + (favorites.get(formattedDay)?.size ?? 0),
      0,
    );
  }

  private hasResults(sport: string): boolean {
    return this.selectedDay().results()?.has(sport) ?? false;
  }

  private findIn(results: ResultsMap | undefined): ResultsMap | undefined {
    const text = this.searchTerm();
    return text ? filterResults(results, toMatchFilter(text)) : results;
  }
}
