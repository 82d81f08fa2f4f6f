import { inject, Service, signal } from '@angular/core';
import { Router } from '@angular/router';
import { filter, map, Observable, skip, tap } from 'rxjs';
import { CategoriesService } from '../../platform/offer/categories.service';
import type { OfferCategory } from '../../platform/offer/offer-records';
import { ViewTypeService } from '../../platform/base/view-type.service';
import { HighlightedSportKey } from '../../shared/highlighted-sport-key';
import { CategoryService } from './category.service';
import { FavoritesHelperService } from './favorites-helper.service';
import { FilterParamsImplService } from './filter-params-impl.service';
import { OfferNavService } from './offer-nav.service';
import { OfferNode } from './offer-node';
import { OfferTreeService } from './offer-tree.service';
import { PrematchDisplayService } from './prematch-display.service';
import { PrematchOfferSearchService } from './prematch-offer-search.service';
import type { OfferSelection } from './route-selection';

/**
 * The player's choices in the sport tree. Choosing a sport, league group or league lists its matches and
 * puts it into the address. Choosing it again removes them.
 */
@Service()
export class SportTreeService {
  private readonly router = inject(Router);
  private readonly categoriesService = inject(CategoriesService);
  private readonly viewTypeService = inject(ViewTypeService);
  private readonly categoryService = inject(CategoryService);
  private readonly filterParamsService = inject(FilterParamsImplService);
  private readonly favoritesHelperService = inject(FavoritesHelperService);
  private readonly prematchOfferSearchService = inject(PrematchOfferSearchService);
  private readonly offerNavService = inject(OfferNavService);
  private readonly offerTreeService = inject(OfferTreeService);
  private readonly prematchDisplayService = inject(PrematchDisplayService);

  private readonly hasLevelFailed = signal(false);

  constructor() {
    // The highlights have no list of chosen matches. If a mark stayed in the tree, the next tap
    // on it would only remove it.
    this.offerTreeService
      .getSelectedSportAsObs()
      .pipe(
        skip(1),
        filter((sport) => sport === HighlightedSportKey),
      )
      .subscribe(() => this.clearChoice());
  }

  selectSport(sport: OfferNode): void {
    if (!this.changeSelection(sport)) {
      this.offerTreeService.updateSelectedSport(HighlightedSportKey);
      this.prematchDisplayService.removeBySport(sport.id);
      return;
    }
    if (this.isAddressReplaced()) this.offerNavService.replacePrematchSportRoute(sport.id);
    else {
      const path = this.offerNavService.getPrematchSportRoute(sport.id);
      this.offerNavService.navigateToPrematchSport(path);
    }
    this.offerTreeService.updateOfferTree({ sportId: sport.id });
    this.offerTreeService.updateSelectedSport(sport.id);
  }

  selectLeagueGroup(sport: string, group: OfferNode): void {
    const { id, name } = group;
    if (!this.changeSelection(group)) {
      this.prematchDisplayService.removeLeagueGroup(Number(id));
      return;
    }
    this.offerTreeService.updateOfferTree({ sportId: sport, leagueGroupId: id });
    this.offerTreeService.updateSelectedSport(sport);
    if (this.isAddressReplaced()) {
      this.offerNavService.replacePrematchLeagueGroupRoute(sport, id, name);
    } else {
      const path = this.offerNavService.getPremachLeagueGroupRoute(sport, id, name);
      void this.router.navigateByUrl(path);
    }
  }

  selectLeague(sport: string, group: OfferNode, league: OfferNode): void {
    if (!this.changeSelection(league)) {
      this.prematchDisplayService.removeLeague(Number(league.id));
      return;
    }
    this.offerTreeService.updateOfferTree({
      sportId: sport,
      leagueGroupId: group.id,
      leagueId: league.id,
    });
    this.offerTreeService.updateSelectedSport(sport);
    const place = [sport, group.name, group.id, league.name, league.id] as const;
    if (this.isAddressReplaced()) this.offerNavService.replacePrematchLeagueRoute(...place);
    else void this.router.navigateByUrl(this.offerNavService.getPremachLeagueRoute('', ...place));
  }

  /**
   * Lists the matches of the place in the address, unless they are listed already. For a page to which
   * the player returns, or that a link has opened.
   */
  showPlace(place: OfferSelection): void {
    const isShown = this.prematchDisplayService.isShown(place);
    if (isShown || this.offerTreeService.getRouteSelection()) return;
    this.clearChoice();
    const sport = this.findSport(place.sportId);
    if (sport && !place.leagueGroupId && !place.leagues) this.selectSport(sport);
    else this.loadPlace(place);
  }

  /** State of the place in the first address, while the tree loads level by level to find it. */
  getAddressState(): 'waiting' | 'failed' | undefined {
    if (!this.offerTreeService.getRouteSelection()) return undefined;
    return this.offerTreeService.haveSportsFailed() || this.hasLevelFailed() ? 'failed' : 'waiting';
  }

  tryAddressAgain(): void {
    const selection = this.offerTreeService.getRouteSelection();
    if (this.offerTreeService.getSports().length === 0) this.offerTreeService.loadSports();
    else if (selection) this.loadBesideTree(selection);
  }

  /**
   * Clears all choices. Also called before the page of a single league or group opens, whose matches
   * would be lost among all listed ones.
   */
  clearChoice(): void {
    this.prematchDisplayService.clear();
    this.offerTreeService.deselectOfferTree();
  }

  /** Loads the league groups of a sport for the current time filter. */
  loadLeagueGroups(sport: OfferNode): Observable<void> {
    return this.load('GROUP', sport, sport).pipe(map(() => this.selectGroupOfAddress(sport)));
  }

  /** Loads the leagues of a group for the current time filter. */
  loadLeagues(sport: OfferNode, group: OfferNode): Observable<void> {
    return this.load('LEAGUE', sport, group).pipe(
      map(() => this.selectLeagueOfAddress(sport, group)),
    );
  }

  /** Marks the nodes whose matches are listed, after the list was changed outside the tree. */
  followDisplay(): void {
    for (const sport of this.offerTreeService.getSports()) {
      for (const group of sport.children) {
        for (const league of group.children) league.selected = this.isOnDisplay(league);
        group.selected = areAllSelected(group.children) ?? this.isOnDisplay(group);
      }
      sport.selected = areAllSelected(sport.children) ?? sport.selected;
    }
  }

  /** For names chosen in the breadcrumbs. A sport that is already chosen stays chosen. */
  selectSportByName(name: string): void {
    const sport = this.offerTreeService.getSports().find((node) => node.name === name);
    if (sport && !sport.selected) this.selectSport(sport);
  }

  selectLeagueGroupByName(name: string): void {
    const sport = this.findSport(this.offerTreeService.getSelectedSport());
    const group = sport?.children.find((node) => node.name === name);
    if (group && !group.selected) this.selectLeagueGroup(group.url, group);
  }

  /** Called by the sport tree each time its sports have arrived. */
  selectSportOfAddress(): void {
    const selection = this.offerTreeService.getRouteSelection();
    if (!selection || this.offerTreeService.getSports().length === 0) return;
    const sport = this.findSport(selection.sportId);
    if (!sport) this.loadBesideTree(selection);
    else if (this.offerTreeService.isRouteSelectionForSport()) this.selectSport(sport);
    else sport.expanded = true;
  }

  private selectGroupOfAddress(sport: OfferNode): void {
    const selection = this.offerTreeService.getRouteSelection();
    if (selection?.sportId !== sport.id) return;
    const group = sport.children.find(({ id }) => id === selection.leagueGroupId);
    if (!group || (selection.leagues && !selection.leagueId)) this.loadBesideTree(selection);
    else if (selection.leagueId) group.expanded = true;
    else this.selectLeagueGroup(sport.id, group);
  }

  private selectLeagueOfAddress(sport: OfferNode, group: OfferNode): void {
    const selection = this.offerTreeService.getRouteSelection();
    if (selection?.sportId !== sport.id || selection.leagueGroupId !== group.id) return;
    const league = group.children.find(({ id }) => id === selection.leagueId);
    if (league && this.offerTreeService.isRouteSelectionForLeague()) {
      this.selectLeague(sport.id, group, league);
      this.offerTreeService.resetRouteSelection();
    } else this.loadBesideTree(selection);
  }

  /**
   * Loads a place that is not in the sport tree: a promo group, a league that no section has chosen, or a
   * place without matches. On the phone, the pages load their own lists.
   */
  private loadBesideTree(selection: OfferSelection): void {
    if (this.viewTypeService.isViewTypeMobile()) return;
    // A league keeps its selection, so that its section stays open. It is marked as chosen elsewhere.
    if (!selection.leagueId) this.offerTreeService.resetRouteSelection();
    this.loadPlace(selection);
  }

  private loadPlace({ sportId, leagueGroupId, leagueId, leagues }: OfferSelection): void {
    const display = this.prematchDisplayService;
    if (leagues) display.loadOfferForLeagues(sportId, leagues);
    else if (!leagueGroupId) display.loadOfferForSport(sportId);
    else if (!leagueId) display.loadOfferForLeagueGroup(sportId, leagueGroupId, false);
    else display.loadOfferForLeague(sportId, leagueGroupId, leagueId, false);
  }

  private findSport(sportId: string): OfferNode | undefined {
    return this.offerTreeService.getSports().find(({ id }) => id === sportId);
  }

  /** Chooses the node, or removes the choice. Returns whether it is chosen now. */
  private changeSelection(node: OfferNode): boolean {
    this.favoritesHelperService.updatePrematchFavoritesToggled(false);
    this.prematchOfferSearchService.updateShowSearchResult(false);
    node.selected = !node.selected;
    this.offerTreeService.propagateSelection(node);
    return node.selected;
  }

  /**
   * Whether the open page shows the list of chosen matches. Then only its address changes; from all other
   * pages the client navigates to the list.
   */
  private isAddressReplaced(): boolean {
    return this.offerNavService.isOfferPage() || this.offerNavService.isOfferLeaguePage();
  }

  private load(type: 'GROUP' | 'LEAGUE', sport: OfferNode, parent: OfferNode): Observable<void> {
    const time = this.filterParamsService.getSelectedFilter();
    this.hasLevelFailed.set(false);
    return this.categoriesService.getCategories(type, parent.id, sport.id, time).pipe(
      tap({ error: () => this.hasLevelFailed.set(true) }),
      map((reply) => this.takeChildren(parent, reply?.categories)),
    );
  }

  /**
   * Nodes that exist already keep their marks, because the list may still be loading for a new filter.
   */
  private takeChildren(parent: OfferNode, categories: OfferCategory[] | undefined): void {
    if (!categories) return;
    const fresh = this.categoryService.mapExtendedCategories(categories);
    for (const node of fresh) node.selected = parent.selected || this.isOnDisplay(node);
    parent.children = this.offerTreeService.merge(parent.children, fresh);
  }

  private isOnDisplay({ type, url, id, count }: OfferNode): boolean {
    const { prematchDisplayService } = this;
    if (type === 'LEAGUE') return prematchDisplayService.isLeagueChosen(id);
    return count > 0 && prematchDisplayService.getMatchesForDisplayCount(url, id) === count;
  }
}

/** Undefined while the children are not loaded. */
function areAllSelected(nodes: OfferNode[]): boolean | undefined {
  return nodes.length > 0 ? nodes.every(({ selected }) => selected) : undefined;
}
