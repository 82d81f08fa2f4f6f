import { inject, Service, signal } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import {
  catchError,
  concat,
  defer,
  EMPTY,
  map,
  filter,
  merge,
  Observable,
  Subject,
  switchMap,
  tap,
} from 'rxjs';
import { ownAnnex } from '../../platform/offer/filter-params';
import type { MatchList, PrematchMatch, TimeFilter } from '../../platform/offer/offer-records';
import { PrematchService } from '../../platform/offer/prematch.service';
import { ViewTypeService } from '../../platform/base/view-type.service';
import { StateValue } from '../../platform/base/state-value';
import { HighlightedSportKey } from '../../shared/highlighted-sport-key';
import { logNotLoaded } from '../../shared/load-state';
import { filterOrLanguageChanges } from './filter-or-language-changes';
import { FilterParamsImplService } from './filter-params-impl.service';
import { OfferNavService } from './offer-nav.service';
import type { OfferNode } from './offer-node';
import { OfferResetService } from './offer-reset.service';
import { DisplayedLeague, OfferSortService } from './offer-sort.service';
import { OfferTreeService } from './offer-tree.service';
import { OfferSelection } from './route-selection';

/** A league, or a whole league group. */
interface Place {
  leagueId?: number;
  leagueGroupId: number;
}

/**
 * The matches "on display": the desktop's list of everything that the player has chosen. That is a whole
 * sport, or league groups and leagues of one sport.
 */
@Service()
export class PrematchDisplayService {
  private readonly translateService = inject(TranslateService);
  private readonly prematchService = inject(PrematchService);
  private readonly viewTypeService = inject(ViewTypeService);
  private readonly filterParamsService = inject(FilterParamsImplService);
  private readonly offerNavService = inject(OfferNavService);
  private readonly offerSortService = inject(OfferSortService);
  private readonly offerTreeService = inject(OfferTreeService);

  /** Undefined until the first answer, and while another sport is loading. */
  private readonly matches = new StateValue<PrematchMatch[] | undefined>(undefined);
  private readonly loading = new StateValue(false);
  private readonly hasRequest = signal(false);
  private readonly changedOutsideOfferTree = new StateValue(false);
  /** A new request cancels the one before. */
  private readonly requests = new Subject<Observable<unknown>>();
  private readonly failedRequest = signal<Observable<unknown> | undefined>(undefined);
  /** Sport of the listed matches; empty after a reset. */
  private sport = '';
  private isWholeSport = false;
  /**
   * Leagues and groups whose matches have not arrived yet. A new request cancels theirs, so
   * it asks for them again.
   */
  private readonly awaited = new Map<Place, Observable<unknown>>();
  /**
   * After a new time filter or language: the request for the listed matches, until it is answered. It is
   * also repeated when a new request cancels it.
   */
  private reloaded?: Observable<MatchList>;
  /**
   * Key of the place in the address of the list. At first that is the newest choice, soon after it is
   * everything that is listed.
   */
  private address = '';
  /** Whether the list contains only one choice of the player. */
  private isOneChoice = false;
  /**
   * League → league group of everything that is chosen. It also contains leagues that are still loading,
   * and those without matches for the current time filter.
   */
  private readonly leagues = signal<ReadonlyMap<number, number>>(new Map());

  constructor() {
    this.requests
      .pipe(
        switchMap((request) =>
          request.pipe(
            catchError((error: unknown) => {
              logNotLoaded(error);
              this.failedRequest.set(request);
              return EMPTY;
            }),
            tap({ complete: () => this.end() }),
          ),
        ),
      )
      .subscribe();
    this.offerTreeService.getUpdateOfferTreeAsObs().subscribe((update) => this.loadUpdate(update));
    filterOrLanguageChanges()
      .pipe(filter(() => this.viewTypeService.isViewTypeDesktop()))
      .subscribe(() => this.reload());
    inject(OfferResetService)
      .getResetOfferEvent()
      .subscribe(() => this.resetOffer());
  }

  /** For templates. Undefined while nothing was loaded. */
  getMatchesForDisplay(): PrematchMatch[] | undefined {
    return this.matches.get();
  }

  /** Begins with the first list. While another sport is loading, nothing is emitted. */
  getMatchesForDisplayAsObs(): Observable<PrematchMatch[]> {
    return this.matches.changes.pipe(filter((matches) => matches !== undefined));
  }

  getMatchesForDisplayCount(sport: string, leagueGroupId?: string, leagueId?: string): number {
    const isCounted = (match: PrematchMatch) =>
      match.sport === sport &&
      (!leagueGroupId ||
        (String(match.leagueGroupId) === leagueGroupId &&
          (!leagueId || String(match.leagueId) === leagueId)));
    return this.matches.get()?.filter(isCounted).length ?? 0;
  }

  /**
   * Whether the address of the list already contains this place, or the list shows exactly this place.
   */
  isShown(place: OfferSelection): boolean {
    return this.address === keyOf(place) || this.isNamedBy(place);
  }

  setAddress(place: OfferSelection): void {
    this.address = keyOf(place);
  }

  /** Whether the list shows exactly this place, and nothing else. */
  isNamedBy(place: OfferSelection): boolean {
    const { sportId, leagueGroupId, leagueId, leagues } = place;
    if (sportId !== this.sport) return false;
    if (leagues || leagueId) {
      const named = leagues ?? [Number(leagueId)];
      const chosen = this.leagues();
      return chosen.size === named.length && named.every((league) => chosen.has(league));
    }
    return leagueGroupId ? this.isOneChoice && this.address === keyOf(place) : this.isWhole();
  }

  /** The ids of all chosen leagues, the newest choice first. */
  getChosenLeagues(): number[] {
    const displayed = this.getDisplayedLeagues().filter((league) => league.displayed);
    return [...new Set([...idsOf(displayed), ...this.leagues().keys()])];
  }

  getDisplayedLeagues(): DisplayedLeague[] {
    return this.offerSortService.getDisplayedLeagues();
  }

  /**
   * For lists beside the sport tree. They mark a league from the first tap on, before
   * its matches have arrived.
   */
  isLeagueChosen(leagueId: string): boolean {
    return this.leagues().has(Number(leagueId));
  }

  isLoading(): boolean {
    return this.loading.get();
  }

  getLoadingAsObs(): Observable<boolean> {
    return this.loading.changes;
  }

  /**
   * Whether the page must show that matches are loading. That is not necessary when leagues are added,
   * because the old list stays until they arrive.
   */
  isWaiting(): boolean {
    return this.loading.get() || (this.hasRequest() && !this.matches.get());
  }

  /** Whether the last choice could not be loaded. */
  hasFailed(): boolean {
    return this.failedRequest() !== undefined;
  }

  tryAgain(): void {
    const request = this.failedRequest();
    if (request) this.send(request, true);
  }

  /**
   * Emits after each change that did not come from the sport tree. After the first one,
   * the value is always true.
   */
  getDisplayChangesOutsideOfferTreeObs(): Observable<boolean> {
    return this.changedOutsideOfferTree.changes;
  }

  /** Loads the listed matches again, for a list that renews itself. */
  getRenewed(): Observable<MatchList> {
    return this.getDisplayed() ?? EMPTY;
  }

  /**
   * Replaces the matches by a newer answer. The leagues keep their order. An empty answer is ignored,
   * because the last match may have gone live.
   */
  renew({ esMatches = [] }: MatchList): void {
    if (esMatches.length === 0) return;
    const leagues = this.getDisplayedLeagues();
    const known = new Set(leagues.map(({ leagueId }) => leagueId));
    const added = this.leaguesOf(esMatches).filter(({ leagueId }) => !known.has(leagueId));
    this.show(this.offerSortService.sortByLeagues(esMatches), [...leagues, ...added]);
  }

  /** Replaces the list by the matches of a sport. */
  loadOfferForSport(sport: string): void {
    this.begin({ sportId: sport }, true);
    this.isWholeSport = true;
    this.awaited.clear();
    this.reloaded = undefined;
    this.send(this.showInstead(this.getWholeSport()), true);
  }

  /** Adds a league group to the list, if that has the same sport. Otherwise it replaces the list. */
  loadOfferForLeagueGroup(sport: string, leagueGroupId: string, fromOfferTree = true): void {
    this.begin({ sportId: sport, leagueGroupId }, fromOfferTree);
    if (!fromOfferTree) this.offerTreeService.resetRouteSelection();
    const request = () =>
      this.prematchService.getOfferForLeagueGroupMob(
        this.language,
        sport,
        leagueGroupId,
        this.timeFilter,
      );
    this.join({ leagueGroupId: Number(leagueGroupId) }, request, (matches) =>
      this.add(matches, this.leaguesOf(matches), fromOfferTree),
    );
  }

  /** Adds a league to the list, if that has the same sport. Otherwise it replaces the list. */
  loadOfferForLeague(
    sport: string,
    leagueGroupId: string,
    leagueId: string,
    fromOfferTree = true,
  ): void {
    this.begin({ sportId: sport, leagueId }, fromOfferTree);
    if (!fromOfferTree) this.offerTreeService.useRouteSelection(leagueId);
    const league: DisplayedLeague = {
      sportId: sport,
      leagueGroupId: Number(leagueGroupId),
      leagueId: Number(leagueId),
      displayed: true,
    };
    this.chooseLeagues([league]);
    const request = () =>
      this.prematchService.getLeagueOffer(this.language, sport, leagueId, this.timeFilter);
    this.join(league, request, (matches) => {
      // The address may contain a promo group. The matches contain the group to which the
      // league really belongs.
      const { leagueGroupId } = matches.at(0) ?? league;
      this.add(matches, [{ ...league, leagueGroupId }], fromOfferTree);
    });
  }

  /**
   * Adds leagues to the list in this order, if that has the same sport. Otherwise they replace the list.
   */
  loadOfferForLeagues(sport: string, leagueIds: number[]): void {
    this.begin({ sportId: sport, leagues: leagueIds }, false);
    this.offerTreeService.resetRouteSelection();
    const request = () =>
      this.prematchService.getOfferForLeaguesAndGroups(
        this.language,
        sport,
        leagueIds,
        [],
        this.timeFilter,
      );
    this.join({ leagueGroupId: NaN }, request, (matches) => {
      const placeOf = ({ leagueId }: DisplayedLeague) => leagueIds.indexOf(leagueId);
      const leagues = this.leaguesOf(matches).sort((one, other) => placeOf(one) - placeOf(other));
      this.add(matches, leagues, false);
    });
  }

  removeLeague(leagueId: number, fromOfferTree = true): void {
    this.remove((item) => item.leagueId === leagueId);
    if (!fromOfferTree) this.changedOutsideOfferTree.publish(true);
  }

  removeLeagueGroup(leagueGroupId: number): void {
    this.remove((item) => item.leagueGroupId === leagueGroupId);
  }

  removeBySport(_sport: string): void {
    this.clear();
    this.offerNavService.navigateToPrematchHighlights();
  }

  /** Clears the list, and drops what is still loading for it. */
  clear(): void {
    this.resetOffer();
    this.askForAwaited();
  }

  /**
   * Requests that are still running are not cancelled, because the player may have chosen something
   * right before the reset.
   */
  resetOffer(): void {
    this.sport = '';
    this.awaited.clear();
    this.reloaded = undefined;
    this.address = '';
    this.leagues.set(new Map());
    this.matches.publish(undefined);
    this.offerSortService.setDisplayedLeagues([]);
  }

  private get language(): string {
    return this.translateService.getCurrentLang() ?? '';
  }

  private get timeFilter(): TimeFilter {
    return this.filterParamsService.getSelectedFilter();
  }

  private loadUpdate(update: OfferSelection | undefined): void {
    const { sportId, leagueGroupId, leagueId, leagueType } = update ?? {};
    if (!sportId || leagueType) return;
    if (leagueGroupId && leagueId) this.loadOfferForLeague(sportId, leagueGroupId, leagueId);
    else if (leagueGroupId) this.loadOfferForLeagueGroup(sportId, leagueGroupId);
    else if (!leagueId) this.loadOfferForSport(sportId);
  }

  /** Prepares the list for another choice. It contains only one sport at a time. */
  private begin(place: OfferSelection, fromOfferTree: boolean): void {
    const sport = place.sportId;
    if (sport !== this.sport) {
      if (this.sport && !fromOfferTree) this.offerTreeService.deselectOfferTree();
      this.resetOffer();
      this.sport = sport;
      this.isWholeSport = false;
    } else if (this.matches.get()?.length === 0) {
      // Not an empty list, because the page would then show that there are no matches.
      this.matches.publish(undefined);
    }
    this.setAddress(place);
    this.isOneChoice = this.leagues().size + this.awaited.size === 0;
  }

  private showInstead(request: Observable<MatchList>): Observable<unknown> {
    return this.whenAnswered(request, (matches) => {
      this.reloaded = undefined;
      const isTooEarly = matches.length === 0 && this.awaited.size > 0;
      this.show(isTooEarly ? undefined : matches, this.leaguesOf(matches));
    });
  }

  /**
   * Adds matches when they arrive. The request is created again each time it is sent, with the
   * current filter and language.
   */
  private join(
    place: Place,
    request: () => Observable<MatchList>,
    show: (matches: PrematchMatch[]) => void,
  ): void {
    // The whole sport has not arrived yet, and this request cancels it.
    if (this.loading.get() && !this.reloaded) this.isWholeSport = false;
    const answered = defer(request).pipe(tap(() => this.awaited.delete(place)));
    this.awaited.set(place, this.whenAnswered(answered, show));
    this.askForAwaited();
  }

  /** Sends one request for everything that has not arrived yet. It cancels all others. */
  private askForAwaited(isLoading = false): void {
    const reloaded = this.reloaded ? this.showInstead(this.reloaded) : EMPTY;
    this.send(concat(reloaded, merge(...this.awaited.values())), isLoading);
  }

  private whenAnswered(
    request: Observable<MatchList>,
    show: (matches: PrematchMatch[]) => void,
  ): Observable<unknown> {
    const { sport } = this;
    return request.pipe(
      tap(({ esMatches }) => {
        this.sport = sport;
        if (esMatches) show(this.offerSortService.sortByLeagues(esMatches));
      }),
    );
  }

  private send(request: Observable<unknown>, isLoading: boolean): void {
    this.failedRequest.set(undefined);
    this.hasRequest.set(true);
    this.setLoading(isLoading);
    this.requests.next(request);
  }

  private end(): void {
    this.hasRequest.set(false);
    this.setLoading(false);
  }

  private setLoading(loading: boolean): void {
    if (loading !== this.loading.get()) this.loading.publish(loading);
  }

  private getWholeSport(): Observable<MatchList> {
    const { language, sport, timeFilter } = this;
    return this.prematchService.getOfferSortedByTime(language, sport, ownAnnex(), timeFilter);
  }

  /** Loads everything in the list again for a new time filter or language, wherever it was chosen. */
  private reload(): void {
    if (!this.sport) return;
    this.reloaded = this.getDisplayed();
    this.askForAwaited(this.isWhole());
  }

  private getDisplayed(): Observable<MatchList> | undefined {
    return this.isWhole() ? this.getWholeSport() : this.getChosen(this.getNode()?.children ?? []);
  }

  /** Whether the list contains the whole sport. */
  isWhole(): boolean {
    return this.isWholeSport || !!this.getNode()?.selected;
  }

  private getNode(): OfferNode | undefined {
    return this.offerTreeService.getSports().find(({ id }) => id === this.sport);
  }

  /**
   * Undefined while no league is known. The leagues of a promo group are known only when
   * its matches have arrived.
   */
  private getChosen(groupNodes: OfferNode[]): Observable<MatchList> | undefined {
    const groups = groupNodes.filter(({ selected }) => selected).map(({ id }) => Number(id));
    const leagues = [...this.leagues()]
      .filter(([, group]) => !groups.includes(group))
      .map(([league]) => league);
    if (groups.length + leagues.length === 0) return undefined;
    const { language, sport, timeFilter } = this;
    return this.prematchService.getOfferForLeaguesAndGroups(
      language,
      sport,
      leagues,
      groups,
      timeFilter,
    );
  }

  private add(matches: PrematchMatch[], leagues: DisplayedLeague[], fromOfferTree: boolean): void {
    const added = new Set(leagues.map(({ leagueId }) => leagueId));
    const isEarlier = ({ leagueId }: { leagueId: number }) => !added.has(leagueId);
    this.show(
      [...matches, ...(this.matches.get() ?? []).filter(isEarlier)],
      [...leagues, ...this.getDisplayedLeagues().filter(isEarlier)],
      fromOfferTree,
    );
  }

  private show(
    matches: PrematchMatch[] | undefined,
    leagues: DisplayedLeague[],
    fromOfferTree = true,
  ): void {
    this.chooseLeagues(leagues.filter(({ displayed }) => displayed));
    this.offerSortService.setDisplayedLeagues(leagues);
    this.matches.publish(matches);
    if (!fromOfferTree) this.changedOutsideOfferTree.publish(true);
  }

  private chooseLeagues(added: DisplayedLeague[]): void {
    const entries = added.map((league) => [league.leagueId, league.leagueGroupId] as const);
    this.leagues.update((leagues) => new Map([...leagues, ...entries]));
  }

  /** The leagues of matches that are sorted by league. */
  private leaguesOf(matches: PrematchMatch[]): DisplayedLeague[] {
    const leagues = new Map<number, DisplayedLeague>();
    for (const { sport, leagueGroupId, leagueId } of matches) {
      if (!leagues.has(leagueId)) {
        leagues.set(leagueId, { sportId: sport, leagueGroupId, leagueId, displayed: true });
      }
    }
    return [...leagues.values()];
  }

  private remove(isRemoved: (place: Place) => boolean): void {
    this.isWholeSport = false;
    this.isOneChoice = false;
    for (const place of this.awaited.keys()) if (isRemoved(place)) this.awaited.delete(place);
    const without = (list: PrematchMatch[] = []) => list.filter((match) => !isRemoved(match));
    const matches = without(this.matches.get());
    const isAnyLeft = matches.length + this.awaited.size > 0;
    this.reloaded = isAnyLeft
      ? this.reloaded?.pipe(map(({ esMatches }) => ({ esMatches: without(esMatches) })))
      : undefined;
    this.askForAwaited();
    this.leagues.update(
      (leagues) =>
        new Map(
          [...leagues].filter(
            ([leagueId, leagueGroupId]) => !isRemoved({ leagueId, leagueGroupId }),
          ),
        ),
    );
    this.offerSortService.setDisplayedLeagues(
      this.getDisplayedLeagues().map((league) =>
        isRemoved(league) ? { ...league, displayed: false } : league,
      ),
    );
    this.matches.publish(matches.length > 0 ? matches : undefined);
    if (isAnyLeft) return;
    this.sport = '';
    this.address = '';
    this.leagues.set(new Map());
    this.offerTreeService.updateSelectedSport(HighlightedSportKey);
    this.offerTreeService.updateOfferTree(undefined);
    this.offerNavService.navigateToPrematchHighlights();
  }
}

/**
 * The address of a league can contain its own group or a promo group, so the
 * group is not part of its key.
 */
function keyOf({ sportId, leagueGroupId, leagueId, leagues }: OfferSelection): string {
  return [sportId, leagueId ? '' : leagueGroupId, leagueId, leagues].join('/');
}

function idsOf(leagues: DisplayedLeague[]): number[] {
  return leagues.map(({ leagueId }) => leagueId);
}
