import { inject, Service } from '@angular/core';
import { finalize, map, Observable, skip, Subject, switchMap, take } from 'rxjs';
import { CategoriesService } from '../../platform/offer/categories.service';
import type { TimeFilter } from '../../platform/offer/offer-records';
import { TranslationsService } from '../../platform/start-up/translations.service';
import { ViewTypeService } from '../../platform/base/view-type.service';
import { StateValue } from '../../platform/base/state-value';
import { HighlightedSportKey } from '../../shared/highlighted-sport-key';
import { LoadState } from '../../shared/load-state';
import { CategoryService } from './category.service';
import { ChosenName } from './chosen-name';
import { FilterParamsImplService } from './filter-params-impl.service';
import { OfferNavService } from './offer-nav.service';
import { OfferNode } from './offer-node';
import { OfferResetService } from './offer-reset.service';
import { DisplayedLeague, OfferSortService } from './offer-sort.service';
import { OfferSelection, RouteSelection } from './route-selection';

/**
 * The sports of the prematch offer with everything that is loaded below them, and what the
 * player has chosen there.
 */
@Service()
export class OfferTreeService {
  private readonly categoriesService = inject(CategoriesService);
  private readonly translationsService = inject(TranslationsService);
  private readonly viewTypeService = inject(ViewTypeService);
  private readonly categoryService = inject(CategoryService);
  private readonly filterParamsService = inject(FilterParamsImplService);
  private readonly offerNavService = inject(OfferNavService);
  private readonly offerSortService = inject(OfferSortService);

  private readonly sports = new StateValue<OfferNode[]>([]);
  private readonly selectedSport = new StateValue<string>(HighlightedSportKey);
  private readonly offerTreeUpdate = new StateValue<OfferSelection | undefined>(undefined);
  private readonly sportFromBreadcrumbs = new ChosenName();
  private readonly leagueGroupFromBreadcrumbs = new ChosenName();
  private readonly routeSelection = new RouteSelection();
  private readonly sportLoads = new Subject<TimeFilter>();
  private readonly sportLoad = new LoadState();
  /** Time filter of the request that is running. */
  private loadingFilter?: TimeFilter;

  constructor() {
    this.sportLoads
      .pipe(switchMap((timeFilter) => this.sportLoad.watch(this.getDeliveredSports(timeFilter))))
      .subscribe((sports) => this.takeSports(sports));
    this.filterParamsService
      .getTimeFilterObs()
      .pipe(skip(1))
      .subscribe(() => {
        this.routeSelection.resetWhenUsed();
        this.loadSports();
      });
    this.viewTypeService
      .getViewTypeAsObservable()
      .pipe(skip(1))
      .subscribe(() => this.followViewType());
    inject(OfferResetService)
      .getResetOfferEvent()
      .subscribe((by) => {
        this.resetOffer();
        // On the phone, pages load the sports when they are shown.
        if (by === 'terminal' || this.viewTypeService.isViewTypeDesktop()) this.loadSports();
      });
  }

  /**
   * The nodes stay the same objects after each load. They keep their marks and everything
   * that is loaded below them.
   */
  getSports(): OfferNode[] {
    return this.sports.get();
  }

  getSportsAsObs(): Observable<OfferNode[]> {
    return this.sports.changes;
  }

  /** Loads the sports for the current time filter. A page and the tree may call it at the same time. */
  loadSports(): void {
    const timeFilter = this.filterParamsService.getSelectedFilter();
    if (timeFilter !== this.loadingFilter) this.sportLoads.next(timeFilter);
  }

  /** Whether the last load of the sports has failed. The old sports stay then. */
  haveSportsFailed(): boolean {
    return this.sportLoad.hasFailed();
  }

  /** The new list. Nodes that exist already are kept as objects, and only get the new name and count. */
  merge(current: OfferNode[], fresh: OfferNode[]): OfferNode[] {
    const known = new Map(current.map((node) => [node.id, node]));
    return fresh.map((node) => {
      const kept = known.get(node.id);
      if (!kept) return node;
      kept.name = node.name;
      kept.count = node.count;
      return kept;
    });
  }

  resetOffer(): void {
    this.sports.publish([]);
    this.resetRouteSelection();
    if (this.viewTypeService.isViewTypeMobile()) this.updateSelectedSport(HighlightedSportKey);
  }

  /** A sport key, or "highlighted". */
  getSelectedSport(): string {
    return this.selectedSport.get();
  }

  getSelectedSportAsObs(): Observable<string> {
    return this.selectedSport.changes;
  }

  updateSelectedSport(sport: string): void {
    if (sport !== this.selectedSport.get()) this.selectedSport.publish(sport);
  }

  /** Called when the player taps a sport in the phone's strip. It opens the page of the sport. */
  handleSportUpdate(sport: string): void {
    if (sport === HighlightedSportKey) {
      this.offerNavService.navigateToPrematchHighlights();
      this.updateSelectedSport(sport);
      return;
    }
    // On other pages the selected sport changes only when the page of the sport opens. Otherwise the old
    // page would change before it is left.
    if (this.offerNavService.isOfferPage()) this.updateSelectedSport(sport);
    const path = this.offerNavService.getPrematchSportRoute(sport);
    this.offerNavService.navigateToPrematchSport(path);
  }

  /** Call it after changing `selected` of a node. It updates the nodes above and below. */
  propagateSelection(node: OfferNode): void {
    if (node.selected) this.routeSelection.resetUnlessFor(node.id);
    this.propagateSelectionUp(node);
    this.categoryService.propagateSelectionDown(node);
  }

  propagateSelectionUp(node: OfferNode): void {
    this.categoryService.propagateSelectionUp(this.sports.get(), node);
  }

  /** Clears every choice in the tree. On the desktop it can also open the highlights. */
  deselectOfferTree(navigate = false): void {
    const sports = this.sports.get();
    if (sports.length === 0) return;
    this.resetRouteSelection();
    for (const sport of sports) {
      sport.selected = false;
      this.categoryService.propagateSelectionDown(sport);
    }
    if (navigate && this.viewTypeService.isViewTypeDesktop()) {
      this.offerNavService.navigateToPrematchHighlights();
    }
  }

  /** Called when a league was removed from the list outside the tree. */
  removeLeagueSelection(
    sportId: string,
    leagueGroupId: number | string,
    leagueId: number | string,
    displayedLeagues: DisplayedLeague[],
  ): void {
    const groups = this.findSport(sportId)?.children;
    const node =
      this.categoryService.findNodeById(groups, String(leagueId)) ??
      this.categoryService.findNodeById(groups, String(leagueGroupId));
    if (node) {
      node.selected = false;
      this.propagateSelection(node);
    }
    const sport = this.findSport(displayedLeagues[0]?.sportId);
    if (sport) sport.selected = displayedLeagues.every(({ displayed }) => displayed);
  }

  /** Stores the place from the address of the first page. The trees choose it when they are loaded. */
  setRouteSelection(
    sportId: string,
    leagueGroupId?: string | null,
    leagueId?: string | null,
    leagueType?: string | null,
    leagues?: number[],
  ): void {
    this.routeSelection.set({ sportId, leagueGroupId, leagueId, leagueType, leagues });
  }

  resetRouteSelection(): void {
    this.routeSelection.reset();
  }

  /** Called when a league was chosen outside the sport tree. */
  useRouteSelection(leagueId: string): void {
    this.routeSelection.use(leagueId);
  }

  /** Undefined after the trees have chosen it. */
  getRouteSelection(): OfferSelection | undefined {
    return this.routeSelection.get();
  }

  isRouteSelectionForSport(): boolean {
    return this.routeSelection.isForSport();
  }

  isRouteSelectionForLeague(): boolean {
    return this.routeSelection.isForLeague();
  }

  /** Stays true after the league was chosen, until the player chooses something else. */
  isRouteSelectionForTopLeagues(): boolean {
    return this.routeSelection.isForLeague('top');
  }

  /** Stays true after the league was chosen, until the player chooses something else. */
  isRouteSelectionForPromoLeagues(): boolean {
    return this.routeSelection.isForLeague('promo');
  }

  /** Lists the matches of this place. */
  updateOfferTree(update: OfferSelection | undefined): void {
    this.offerTreeUpdate.publish(update);
  }

  getUpdateOfferTreeAsObs(): Observable<OfferSelection | undefined> {
    return this.offerTreeUpdate.changes;
  }

  publishSelectedSportFromBreadcrumbs(name: string): void {
    this.sportFromBreadcrumbs.publish(name);
  }

  /** Names that a tree must choose. Each one is emitted once, and "" when there is none. */
  getSelectedSportFromBreadcrumbsAsObs(): Observable<string> {
    return this.sportFromBreadcrumbs.changes;
  }

  publishLeagueGroupFromBreadcrumbs(name: string): void {
    this.leagueGroupFromBreadcrumbs.publish(name);
  }

  getLeagueGroupFromBreadcrumbsAsObs(): Observable<string> {
    return this.leagueGroupFromBreadcrumbs.changes;
  }

  /** Sports are sorted by their names, so the names must be loaded first. */
  private getDeliveredSports(timeFilter: TimeFilter): Observable<OfferNode[]> {
    this.loadingFilter = timeFilter;
    return this.translationsService.isSportDataReady().pipe(
      take(1),
      switchMap(() => this.categoriesService.getCategories('SPORT', undefined, '', timeFilter)),
      map((reply) => this.categoryService.mapExtendedCategories(reply?.categories ?? [])),
      finalize(() => (this.loadingFilter = undefined)),
    );
  }

  private takeSports(fresh: OfferNode[]): void {
    this.publishSports(this.offerSortService.getSortedSports(this.merge(this.sports.get(), fresh)));
  }

  private publishSports(sports: OfferNode[]): void {
    this.sports.publish(
      this.viewTypeService.isViewTypeMobile() ? [createHighlightedSport(), ...sports] : sports,
    );
  }

  /** Only the phone's strip of sports begins with the highlights. */
  private followViewType(): void {
    const sports = this.sports.get().filter(({ id }) => id !== HighlightedSportKey);
    if (sports.length === 0) return;
    // On the phone the trees have not chosen the place from the first address. The player may be
    // elsewhere by now, so it is dropped.
    this.resetRouteSelection();
    this.publishSports(sports);
  }

  private findSport(sportId: string | undefined): OfferNode | undefined {
    return this.sports.get().find(({ id }) => id === sportId);
  }
}

function createHighlightedSport(): OfferNode {
  return new OfferNode({
    type: 'SPORT',
    id: HighlightedSportKey,
    name: '',
    url: '',
    imgUrl: '',
    count: 0,
    pmCount: 0,
    liveCount: 0,
    playersCount: 0,
    antepostCount: 0,
  });
}
