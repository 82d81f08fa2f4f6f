import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { map, tap } from 'rxjs';
import { CategoriesService } from '../../platform/offer/categories.service';
import type { OfferCategory } from '../../platform/offer/offer-records';
import { ParameterStore } from '../../platform/base/parameter-store';
import { ViewTypeService } from '../../platform/base/view-type.service';
import { FavoritesHelperService } from './favorites-helper.service';
import { filterOrLanguageChanges } from './filter-or-language-changes';
import { FilterParamsImplService } from './filter-params-impl.service';
import { LeagueOpeningService } from './league-opening.service';
import { LoadedList } from './loaded-list';
import { OfferNavService } from './offer-nav.service';
import { OfferTreeService } from './offer-tree.service';
import { PrematchDisplayService } from './prematch-display.service';
import { PrematchOfferSearchService } from './prematch-offer-search.service';

/** Leagues that the operator promotes: the top leagues, and the groups of leagues with promo tags. */
@Service()
export class PromotedLeaguesService {
  private readonly router = inject(Router);
  private readonly categoriesService = inject(CategoriesService);
  private readonly viewTypeService = inject(ViewTypeService);
  private readonly filterParamsService = inject(FilterParamsImplService);
  private readonly favoritesHelperService = inject(FavoritesHelperService);
  private readonly leagueOpeningService = inject(LeagueOpeningService);
  private readonly offerNavService = inject(OfferNavService);
  private readonly offerTreeService = inject(OfferTreeService);
  private readonly prematchDisplayService = inject(PrematchDisplayService);
  private readonly prematchOfferSearchService = inject(PrematchOfferSearchService);

  private readonly changes = filterOrLanguageChanges();
  private readonly promoGroups = new Map<string, LoadedList<OfferCategory>>();

  /** The components that show the top leagues load this list when they are created. */
  readonly topLeagues = new LoadedList(
    () =>
      this.categoriesService
        .getTopCategories(null, this.filterParamsService.getSelectedFilter())
        .pipe(
          map((reply) => reply?.categories ?? []),
          tap((leagues) => this.chooseTopLeagueOfAddress(leagues)),
        ),
    this.changes,
  );

  /**
   * The groups of a promo tag, with their leagues in `children`. The components that show them load the
   * list when they are created.
   */
  getPromoGroups(tag: string): LoadedList<OfferCategory> {
    const list = this.promoGroups.get(tag) ?? this.createPromoGroups(tag);
    this.promoGroups.set(tag, list);
    return list;
  }

  /** The tags of the operator, in display order. */
  getPromoTags(): string[] {
    const tags = ParameterStore.getParameterValue('OVIX_PREMATCH_PROMO_TAGS');
    return typeof tags === 'string' && tags ? tags.split('#') : [];
  }

  /** Undefined while the groups of its tag are not loaded. */
  findPromoGroup(id: string): OfferCategory | undefined {
    return this.getPromoTags()
      .flatMap((tag) => this.getPromoGroups(tag).get() ?? [])
      .find((group) => group.id === id);
  }

  choosePromoLeague(group: OfferCategory, league: OfferCategory): void {
    this.leagueOpeningService.chooseLeague(league, 'promo', group);
  }

  /** Only a group whose leagues all belong to one sport can be chosen as a whole. */
  hasOneSport({ children = [] }: OfferCategory): boolean {
    return new Set(children.map(({ url }) => url)).size === 1;
  }

  isGroupChosen({ children = [] }: OfferCategory): boolean {
    return (
      children.length > 0 &&
      children.every(({ id }) => this.prematchDisplayService.isLeagueChosen(id))
    );
  }

  /** On the desktop: adds all leagues of a group to the list of matches, or removes them again. */
  choosePromoGroup(group: OfferCategory): void {
    const { id, name, url, children = [] } = group;
    this.prematchOfferSearchService.updateShowSearchResult(false);
    this.favoritesHelperService.updatePrematchFavoritesToggled(false);
    if (this.isGroupChosen(group)) {
      for (const league of children) {
        this.prematchDisplayService.removeLeague(Number(league.id), false);
      }
      return;
    }
    this.offerTreeService.updateSelectedSport(url);
    this.prematchDisplayService.loadOfferForLeagueGroup(url, id, false);
    if (this.offerNavService.isOfferPage() || this.offerNavService.isOfferLeaguePage()) {
      this.offerNavService.replacePrematchLeagueGroupRoute(url, id, name);
    } else {
      void this.router.navigateByUrl(
        this.offerNavService.getPremachLeagueGroupRoute(url, id, name),
      );
    }
  }

  private createPromoGroups(tag: string): LoadedList<OfferCategory> {
    return new LoadedList(
      () =>
        this.categoriesService
          .getCategoriesForPromoTag(tag, this.filterParamsService.getSelectedFilter())
          .pipe(
            map((reply) => reply?.categories ?? []),
            tap((groups) => this.choosePromoLeagueOfAddress(groups)),
          ),
      this.changes,
    );
  }

  /**
   * Chooses the top league that the first address contains. Only on the desktop, because the phone opens
   * the page of the league.
   */
  private chooseTopLeagueOfAddress(leagues: OfferCategory[]): void {
    if (this.viewTypeService.isViewTypeMobile()) return;
    if (!this.offerTreeService.isRouteSelectionForTopLeagues()) return;
    const selection = this.offerTreeService.getRouteSelection();
    const league = leagues.find(({ id }) => id === selection?.leagueId);
    if (league) this.leagueOpeningService.chooseLeague(league, 'top');
  }

  private choosePromoLeagueOfAddress(groups: OfferCategory[]): void {
    if (this.viewTypeService.isViewTypeMobile()) return;
    if (!this.offerTreeService.isRouteSelectionForPromoLeagues()) return;
    const selection = this.offerTreeService.getRouteSelection();
    const group = groups.find(({ id }) => id === selection?.leagueGroupId);
    const league = group?.children?.find(({ id }) => id === selection?.leagueId);
    if (group && league) this.choosePromoLeague(group, league);
  }
}
