import { inject, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import {
  catchError,
  EMPTY,
  filter,
  map,
  merge,
  Observable,
  of,
  Subject,
  switchMap,
  take,
  takeUntil,
  timer,
} from 'rxjs';
import { StateValue } from '../../platform/base/state-value';
import { LiveMessageProcessorService } from '../../platform/live/live-message-processor.service';
import { periodKeys } from '../../platform/live/period-keys';
import { FavoriteService } from '../../platform/offer/favorite.service';
import type { ResultMatch, ResultsOfDay } from '../../platform/results/result-match';
import { ResultsUtilsService } from '../../platform/results/results-utils.service';
import { OfferSortService, OfferSortType } from '../../prematch/state/offer-sort.service';
import { logNotLoaded } from '../../shared/load-state';
import { DayResultsService } from './day-results.service';
import { FavoriteDay } from './favorite-day';
import { daysAgo, RESULT_DAYS_BACK, toDayText } from './result-days';
import { changeLists, isInLiveOffer, ResultsMap } from './results-map';

export const ResultsSort = { ALL: 0, LIVE: 1, FAV: 2 } as const;
export type ResultsSort = (typeof ResultsSort)[keyof typeof ResultsSort];

/** The results are shown without their live matches when the live feed takes longer than this. */
const liveFeedPatienceMs = 5000;

interface LoadedDay {
  day: string;
  /** Missing when the request has failed. */
  results?: ResultsMap;
}

/** What the results page shows: the matches of one day, by sport. It keeps the player's choices. */
@Service()
export class ResultsHelperService {
  private readonly liveMessageProcessorService = inject(LiveMessageProcessorService);
  private readonly favoriteService = inject(FavoriteService);
  private readonly dayResultsService = inject(DayResultsService);
  private readonly resultsUtilsService = inject(ResultsUtilsService);
  private readonly offerSortService = inject(OfferSortService);

  private readonly selectedDate = new StateValue(toDayText(new Date()));
  private readonly selectedSport = new StateValue<string | undefined>(undefined);
  private readonly searchMode = new StateValue(false);
  private readonly searchTerm = new StateValue('');
  private readonly sort = new StateValue<OfferSortType>(OfferSortType.TIME);
  private readonly loading = new StateValue(true);
  private readonly resultsSort = new StateValue<ResultsSort>(ResultsSort.ALL);
  /** The selected day, reduced to what the search finds. */
  private readonly resultsMap = new StateValue<ResultsMap | undefined>(undefined);
  /** Today, as it was loaded last. */
  private readonly liveFilterMap = new StateValue<ResultsMap | undefined>(undefined);
  /** What the lists show. */
  private readonly shownMap = new StateValue<ResultsMap | undefined>(undefined);
  private readonly favDays = new StateValue<FavoriteDay[]>([]);
  private readonly failedDate = new StateValue<string | undefined>(undefined);

  /** The whole selected day, and its date. */
  private noFilterMap: ResultsMap | undefined;
  private loadedDate: string | undefined;
  /** The text by which the results are reduced at the moment. */
  private narrowedBy = '';
  private isStarted = false;
  private readonly starts = new Subject<void>();
  private readonly renewals = new Subject<void>();
  /** Days to load. Each one ends the load before it, and undefined only does that. */
  private readonly requests = new Subject<string | undefined>();

  constructor() {
    this.starts
      .pipe(
        switchMap(() => this.whenLiveFeedIsKnown()),
        takeUntilDestroyed(),
      )
      .subscribe(() => {
        this.isStarted = true;
        this.getResults();
      });
    this.requests
      .pipe(
        switchMap((day) => (day ? this.request(day) : EMPTY)),
        takeUntilDestroyed(),
      )
      .subscribe((loaded) => this.take(loaded));
    this.favoriteService
      .getMatchFavSizeChange()
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.setFavDays());
  }

  /** Called by each visit of the page. It loads the selected day again. */
  init(): void {
    this.setFavDays();
    this.starts.next();
  }

  /**
   * Loads again what the lists show. While the operator's messages were lost, matches may have ended, and
   * the last score that the live feed told is then not the final one.
   */
  renew(): void {
    if (!this.isStarted) return;
    this.renewals.next();
    this.load(this.isLiveShown() ? toDayText(new Date()) : this.selectedDate.get());
  }

  /** Emits when a list that loads its own days must load them again. */
  getRenewals(): Observable<void> {
    return this.renewals.asObservable();
  }

  /** Loads the selected day. */
  getResults(): void {
    this.load(this.selectedDate.get());
  }

  /** Keeps the selected sport when the results contain it, and otherwise selects the first one. */
  selectSport(): void {
    const source = this.isLiveShown()
      ? this.filterLiveResultMap(this.liveFilterMap.get())
      : this.noFilterMap;
    const sports = this.offerSortService.sortSports([...(source?.keys() ?? [])], true);
    const current = this.selectedSport.get();
    this.updateSelectedSport(current && sports.includes(current) ? current : sports[0]);
  }

  /** Loads another day. `date` is written "dd.MM.yyyy.". */
  updateSelectedDate(date: string): void {
    if (date === this.selectedDate.get()) return;
    this.selectedDate.publish(date);
    if (this.isStarted) this.getResults();
  }

  getSelectedDateAsObs(): Observable<string> {
    return this.selectedDate.changes;
  }

  getSelectedDateAsValue(): string {
    return this.selectedDate.get();
  }

  /** The day that could not be loaded, until another load begins. The lists keep what they showed. */
  getFailedDate(): string | undefined {
    return this.failedDate.get();
  }

  /** Loads the day again that could not be loaded. */
  tryAgain(): void {
    const day = this.failedDate.get();
    if (!day) return;
    if (!this.isLiveShown()) this.selectedDate.publish(day);
    this.load(day);
  }

  updateSelectedSport(sport: string | undefined): void {
    if (sport !== this.selectedSport.get()) this.selectedSport.publish(sport);
  }

  getSelectedSportAsObs(): Observable<string | undefined> {
    return this.selectedSport.changes;
  }

  getSelectedSportAsValue(): string | undefined {
    return this.selectedSport.get();
  }

  updateResultsMap(results: ResultsMap | undefined): void {
    this.resultsMap.publish(results);
    this.show();
  }

  /** The results as the chosen list filter shows them. */
  getResultsMapObs(): Observable<ResultsMap | undefined> {
    return this.shownMap.changes;
  }

  /** The results of the selected day, whatever the list filter is. */
  getResultsMapAsValue(): ResultsMap | undefined {
    return this.resultsMap.get();
  }

  /** The results of today, from which the live matches come. */
  getLiveResultMap(): ResultsMap | undefined {
    return this.liveFilterMap.get();
  }

  updateLoading(loading: boolean): void {
    this.loading.publish(loading);
  }

  getLoadingAsObs(): Observable<boolean> {
    return this.loading.changes;
  }

  /** Live matches stand first only after a load, not after a change of the order. */
  updateSort(sort: OfferSortType): void {
    if (sort === this.sort.get()) return;
    this.sort.publish(sort);
    this.noFilterMap &&= changeLists(this.noFilterMap, (matches) =>
      sort === OfferSortType.TIME
        ? this.offerSortService.sortByKickoffTime([...matches])
        : this.offerSortService.sortByLeagues([...matches]),
    );
    this.narrow();
  }

  getSortAsObs(): Observable<OfferSortType> {
    return this.sort.changes;
  }

  getSortAsValue(): OfferSortType {
    return this.sort.get();
  }

  updateResultsSort(resultsSort: ResultsSort): void {
    const wasLiveShown = this.isLiveShown();
    this.resultsSort.publish(resultsSort);
    if (this.isLiveShown()) this.openLive();
    else if (wasLiveShown) this.leaveLive();
    this.show();
  }

  getResultsSortAsObservable(): Observable<ResultsSort> {
    return this.resultsSort.changes;
  }

  getResultsSortAsValue(): ResultsSort {
    return this.resultsSort.get();
  }

  showFavObs(): Observable<boolean> {
    return this.resultsSort.changes.pipe(map((shown) => shown === ResultsSort.FAV));
  }

  updateSearchMode(on: boolean): void {
    if (on !== this.searchMode.get()) this.searchMode.publish(on);
    const text = on ? this.searchTerm.get() : '';
    if (text !== this.narrowedBy) this.narrow(text);
    if (on) this.updateResultsSort(ResultsSort.ALL);
  }

  getSearchModeAsObservable(): Observable<boolean> {
    return this.searchMode.changes;
  }

  updateSearchTerm(term: string): void {
    if (term === this.searchTerm.get()) return;
    this.searchTerm.publish(term);
    this.narrow(term);
  }

  getSearchTermAsObservable(): Observable<string> {
    return this.searchTerm.changes;
  }

  /** The live matches of a day, in the chosen order. */
  filterLiveResultMap(results: ResultsMap | undefined): ResultsMap {
    return changeLists(results ?? new Map(), (matches) =>
      this.order(matches.filter(isInLiveOffer)),
    );
  }

  /** The days with favourite matches, the latest first. */
  getFavDays(): FavoriteDay[] {
    return this.favDays.get();
  }

  /** The number of favourite matches of these days. */
  getFavSize(): number {
    const favorites = this.favoriteService.matchFavoriteMap;
    return this.favDays
      .get()
      .reduce((sum, { formatedDay }) => sum + (favorites.get(formatedDay)?.size ?? 0), 0);
  }

  /** Statistic keys of the periods, sets and frames of a match. */
  getAvailablePeriods(): string[] {
    return periodKeys;
  }

  private whenLiveFeedIsKnown(): Observable<unknown> {
    const known = this.liveMessageProcessorService
      .getInitEndMessageProceededObservable()
      .pipe(filter(Boolean), take(1));
    return merge(known, timer(liveFeedPatienceMs).pipe(takeUntil(known)));
  }

  private request(day: string): Observable<LoadedDay> {
    return this.dayResultsService.load(day).pipe(
      map((reply) => ({ day, results: this.arrange(reply) })),
      catchError((error: unknown) => {
        logNotLoaded(error);
        return of({ day });
      }),
    );
  }

  private arrange(reply: ResultsOfDay | null): ResultsMap {
    const { resultsMap = {} } = reply ?? {};
    const sports = this.offerSortService.sortSports(Object.keys(resultsMap), true);
    return new Map(sports.map((sport) => [sport, this.order(resultsMap[sport])]));
  }

  private order(matches: ResultMatch[]): ResultMatch[] {
    return this.sort.get() === OfferSortType.TIME
      ? this.offerSortService.sortResultsByTime(matches)
      : this.offerSortService.sortResultsByLeagues(matches);
  }

  private load(day: string): void {
    this.failedDate.publish(undefined);
    this.updateLoading(true);
    this.requests.next(day);
  }

  private take({ day, results }: LoadedDay): void {
    const isSelected = day === this.selectedDate.get();
    if (!results) {
      this.failedDate.publish(day);
      // The lists still show the former day, so its date comes back, too.
      if (isSelected && this.loadedDate) this.selectedDate.publish(this.loadedDate);
    } else {
      if (!this.liveFilterMap.get() || day === toDayText(new Date())) {
        this.liveFilterMap.publish(results);
      }
      if (isSelected) {
        this.noFilterMap = results;
        this.loadedDate = day;
      }
      this.narrow();
      this.selectSport();
    }
    this.updateLoading(false);
  }

  private isLiveShown(): boolean {
    return this.resultsSort.get() === ResultsSort.LIVE;
  }

  /** Matches begin and end, so those of an earlier load are soon wrong. */
  private openLive(): void {
    if (this.isStarted) this.load(toDayText(new Date()));
    this.selectSport();
  }

  private leaveLive(): void {
    this.selectSport();
    if (!this.isStarted) return;
    // Opening the live matches has ended the load of the selected day.
    if (this.loadedDate !== this.selectedDate.get()) return this.getResults();
    this.failedDate.publish(undefined);
    this.updateLoading(false);
    this.requests.next(undefined);
  }

  /** Reduces the results to the matches that contain the text. Without a text they are shown whole. */
  private narrow(text = this.narrowedBy): void {
    this.narrowedBy = text;
    this.updateResultsMap(this.noFilterMap && this.findIn(this.noFilterMap));
  }

  private findIn(results: ResultsMap): ResultsMap {
    const text = this.narrowedBy;
    if (!text) return results;
    return changeLists(results, (matches) =>
      matches.filter((match) => this.resultsUtilsService.isMatchContainsQuery(match, text)),
    );
  }

  private show(): void {
    this.shownMap.publish(this.isLiveShown() ? this.findLive() : this.resultsMap.get());
  }

  /** Undefined until the first day is loaded. */
  private findLive(): ResultsMap | undefined {
    const today = this.liveFilterMap.get();
    return today && this.findIn(this.filterLiveResultMap(today));
  }

  private setFavDays(): void {
    const favorites = this.favoriteService.matchFavoriteMap;
    const days = Array.from(
      { length: RESULT_DAYS_BACK + 1 },
      (_, index) => new FavoriteDay(index, daysAgo(index)),
    ).filter(({ formatedDay }) => favorites.has(formatedDay));
    if (days.length > 0) days[0].visible = true;
    this.favDays.publish(days);
  }
}
