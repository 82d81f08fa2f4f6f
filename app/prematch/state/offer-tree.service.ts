import { inject, Service } from '@angular/core';
import { distinctUntilChanged, map, Observable, skip, switchMap, take, tap } from 'rxjs';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import { StateValue } from '../../platform/base/state/state-value';
import { CategoriesService } from '../../platform/offer/categories.service';
import type { OfferCategory, TimeFilter } from '../../platform/offer/offer-records';
import { TranslationsService } from '../../platform/start-up/translations.service';
import { HighlightedSportKey } from '../../shared/highlighted-sport-key';
import { Loaded } from '../../shared/loaded';
import { FilterParamsImplService } from '../../shared/offer/filter-params-impl.service';
import { OfferNavService } from '../../shared/offer/offer-nav.service';
import { OfferSortService } from '../../shared/offer/offer-sort.service';
import { OfferNode } from './offer-node';
import type { OfferAddress, PathWords } from './offer-place';
import { OfferPlaceService } from './offer-place.service';
import { OfferResetService } from './offer-reset.service';

/** The sports of the prematch offer with everything that is loaded below them. */
@Service()
export class OfferTreeService {
  private readonly categoriesService = inject(CategoriesService);
  private readonly translationsService = inject(TranslationsService);
  private readonly viewTypeService = inject(ViewTypeService);
  private readonly filterParamsService = inject(FilterParamsImplService);
  private readonly offerNavService = inject(OfferNavService);
  private readonly offerPlaceService = inject(OfferPlaceService);
  private readonly offerSortService = inject(OfferSortService);

  private readonly sports = new StateValue<OfferNode[]>([]);
  private readonly sportLoad = new Loaded(() => this.requestSports());
  /** Time filter of the newest request. */
  private requestedFilter?: TimeFilter;
  /** By their parent, all nodes so far. Those that the time filter hides come back as they were, open or closed. */
  private readonly known = new Map<OfferNode | undefined, OfferNode[]>();
  /** A branch that opens as soon as it is loaded. The sport does not wait for its group. */
  private awaitedBranch: { sport?: string; groupId?: string; isSportOpen?: boolean } = {};

  constructor() {
    this.filterParamsService
      .getTimeFilterObs()
      .pipe(skip(1))
      .subscribe(() => this.loadSports());
    this.viewTypeService
      .getViewTypeAsObservable()
      .pipe(skip(1))
      .subscribe(() => {
        this.publishSports(this.sports.get());
        // The tree of a widened window shows where the player is.
        this.openBranchOfAddress(this.offerPlaceService.getAddress());
      });
    this.offerPlaceService
      .getAddressAsObs()
      .subscribe((address) => this.openBranchOfAddress(address));
    inject(OfferResetService)
      .getResetOfferEvent()
      .subscribe(() => this.closeBranches());
  }

  /**
   * The nodes stay the same objects after each load. They stay open, and keep everything that is loaded
   * below them.
   */
  getSports(): OfferNode[] {
    return this.sports.get();
  }

  /** Loads the sports for the current time filter. A page and the tree may call it at the same time. */
  loadSports(): void {
    const timeFilter = this.filterParamsService.getSelectedFilter();
    if (timeFilter !== this.requestedFilter || !this.sportLoad.isLoading()) this.sportLoad.load();
  }

  /** Loads newer numbers in the background. */
  renewSports(): void {
    this.sportLoad.renew();
  }

  /** Whether the last load of the sports has failed. The old sports stay then. */
  haveSportsFailed(): boolean {
    return this.sportLoad.hasFailed();
  }

  /** Also finds a group that the time filter hides, if it was loaded before. */
  findGroup(sport: OfferNode, id: string): OfferNode | undefined {
    return this.known.get(sport)?.find((group) => group.id === id);
  }

  /** Whether the groups of the sport are loaded without this one. It is a promo group then, or has no matches. */
  lacksGroup({ sport: key, groupId }: PathWords): boolean {
    const sport = this.sports.get().find(({ id }) => id === key);
    return !!groupId && !!sport?.children.length && !this.findGroup(sport, groupId);
  }

  /** Loads the league groups of a sport, or the leagues of a group, for the current time filter. */
  loadChildren(parent: OfferNode, sport: OfferNode): Observable<void> {
    const type = parent === sport ? 'GROUP' : 'LEAGUE';
    const timeFilter = this.filterParamsService.getSelectedFilter();
    return this.categoriesService
      .getCategories(type, parent.id, sport.id, timeFilter)
      .pipe(map((reply) => this.takeChildren(parent, reply?.categories)));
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

  /** Opens a branch on the desktop, now or when it is loaded. The player may close it again. */
  openBranch(sport: string, groupId?: string): void {
    if (!this.viewTypeService.isViewTypeDesktop()) return;
    this.awaitedBranch = { sport, groupId };
    this.openAwaitedBranch();
  }

  /** The sport of the newest list, or "highlighted". */
  getSelectedSport(): string {
    return toSport(this.offerPlaceService.getListAddress());
  }

  getSelectedSportAsObs(): Observable<string> {
    return this.offerPlaceService.getListAddressAsObs().pipe(map(toSport), distinctUntilChanged());
  }

  /** Called when the player taps a sport in the phone's strip. It opens the page of the sport. */
  handleSportUpdate(sport: string): void {
    if (sport === HighlightedSportKey) this.offerNavService.navigateToPrematchHighlights();
    else {
      this.offerNavService.navigateToPrematchSport(
        this.offerNavService.getPrematchSportRoute(sport),
      );
    }
  }

  /** Sports are sorted by their names, so the names must be loaded first. */
  private requestSports(): Observable<OfferNode[]> {
    const timeFilter = this.filterParamsService.getSelectedFilter();
    this.requestedFilter = timeFilter;
    return this.translationsService.isSportDataReady().pipe(
      take(1),
      switchMap(() => this.categoriesService.getCategories('SPORT', undefined, '', timeFilter)),
      map((reply) => (reply?.categories ?? []).map((category) => new OfferNode(category))),
      tap((sports) => this.takeSports(sports)),
    );
  }

  private takeSports(fresh: OfferNode[]): void {
    this.publishSports(this.offerSortService.getSortedSports(this.recall(fresh)));
    this.openAwaitedBranch();
  }

  /** Only the phone's strip of sports begins with the highlights. They stay when the time filter hides all sports. */
  private publishSports(sports: OfferNode[]): void {
    const offered = sports.filter(({ id }) => id !== HighlightedSportKey);
    const isStrip = this.viewTypeService.isViewTypeMobile() && this.known.has(undefined);
    this.sports.publish(isStrip ? [createHighlightedSport(), ...offered] : offered);
  }

  private takeChildren(parent: OfferNode, categories: OfferCategory[] | undefined): void {
    if (!categories) return;
    const fresh = categories.map((category) => new OfferNode(category));
    parent.children = this.recall(fresh, parent);
    this.openAwaitedBranch();
  }

  private recall(fresh: OfferNode[], parent?: OfferNode): OfferNode[] {
    const known = this.known.get(parent) ?? [];
    const nodes = this.merge(known, fresh);
    this.known.set(parent, [...new Set([...known, ...nodes])]);
    return nodes;
  }

  /** A top or promo league is marked in its own section, so the tree of sports stays as it is. */
  private openBranchOfAddress(address: OfferAddress | undefined): void {
    const { sport, groupId, leagueId } = address?.words ?? {};
    if (sport && !address?.type) this.openBranch(sport, leagueId && groupId);
  }

  private openAwaitedBranch(): void {
    const { sport, groupId, isSportOpen } = this.awaitedBranch;
    const branch = this.sports.get().find(({ id }) => id === sport);
    if (!branch) return;
    if (!isSportOpen) branch.expanded = true;
    const group = branch.children.find(({ id }) => id === groupId);
    if (group) group.expanded = true;
    this.awaitedBranch = group || !groupId ? {} : { sport, groupId, isSportOpen: true };
  }

  private closeBranches(): void {
    for (const sport of this.known.get(undefined) ?? []) sport.expanded = false;
  }
}

const toSport = (address: OfferAddress | undefined): string =>
  address?.place?.sport ?? HighlightedSportKey;

function createHighlightedSport(): OfferNode {
  return new OfferNode({
    type: 'SPORT',
    id: HighlightedSportKey,
    name: '',
    url: '',
    imgUrl: '',
    count: 0,
  });
}
