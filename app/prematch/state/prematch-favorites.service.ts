import { Location } from '@angular/common';
import { computed, inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { TranslateService } from '@ngx-translate/core';
import { map } from 'rxjs';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import { CategoriesService } from '../../platform/offer/categories.service';
import { FavoriteService } from '../../platform/offer/favorite.service';
import { ownAnnex } from '../../platform/offer/filter-params';
import { PrematchService } from '../../platform/offer/prematch.service';
import { Loaded } from '../../shared/loaded';
import { filterOrLanguageChanges } from '../../shared/offer/filter-or-language-changes';
import { FilterParamsImplService } from '../../shared/offer/filter-params-impl.service';
import { OfferNavService } from '../../shared/offer/offer-nav.service';
import { OfferSortService } from '../../shared/offer/offer-sort.service';
import { FavoritesHelperService } from './favorites-helper.service';

/** Those of the player's favourite leagues and matches that are in the offer and pass the time filter. */
@Service()
export class PrematchFavoritesService {
  private readonly location = inject(Location);
  private readonly router = inject(Router);
  private readonly translateService = inject(TranslateService);
  private readonly categoriesService = inject(CategoriesService);
  private readonly prematchService = inject(PrematchService);
  private readonly favoriteService = inject(FavoriteService);
  private readonly viewTypeService = inject(ViewTypeService);
  private readonly filterParamsService = inject(FilterParamsImplService);
  private readonly favoritesHelperService = inject(FavoritesHelperService);
  private readonly offerNavService = inject(OfferNavService);
  private readonly offerSortService = inject(OfferSortService);

  private readonly changes = filterOrLanguageChanges();

  /**
   * Tells whether the leagues are loading or have failed. Read the leagues themselves with `getLeagues`.
   */
  readonly leagueList = new Loaded(
    () =>
      this.categoriesService
        .getCategoryTreeForFavoriteLeagues(
          this.language,
          ownAnnex(),
          this.filterParamsService.getSelectedFilter(),
          [...this.favoriteService.leagueFavoriteSet].map(Number),
        )
        .pipe(map((reply) => reply?.categories ?? [])),
    this.changes,
    this.favoriteService.getLeagueFavObservable(),
  );

  /**
   * Tells whether the matches are loading or have failed. Read the matches themselves with `getMatches`.
   */
  readonly matchList = new Loaded(
    () =>
      this.prematchService
        .getOfferForFavoriteMatches(
          this.language,
          ownAnnex(),
          this.filterParamsService.getSelectedFilter(),
          [...this.favoriteService.getMatchFavoriteSet()].map(Number),
        )
        .pipe(map(({ esMatches = [] }) => esMatches)),
    this.changes,
    this.favoriteService.getMatchFavSizeChange(),
  );

  /** The loaded leagues, without those that have lost their star since. */
  readonly getLeagues = computed(() =>
    (this.leagueList.get() ?? []).filter(({ id }) =>
      this.favoriteService.leagueFavoriteSet.has(id),
    ),
  );
  /** The player has favourite leagues, and none of them has come yet. */
  readonly awaitsLeagues = computed(
    () =>
      this.leagueList.isLoading() &&
      this.getLeagues().length === 0 &&
      this.favoriteService.leagueFavoriteSet.size > 0,
  );
  readonly getMatches = computed(() =>
    (this.matchList.get() ?? []).filter(({ id }) =>
      this.favoriteService.getMatchFavoriteSet().has(String(id)),
    ),
  );
  readonly getSportBlocks = computed(() => this.offerSortService.groupBySport(this.getMatches()));
  /**
   * Number for the phone's badge. A favourite match counts a second time when its
   * league is a favourite too.
   */
  readonly getCount = computed(() =>
    this.getLeagues().reduce((sum, { count }) => sum + count, this.getMatches().length),
  );

  constructor() {
    this.leagueList.load();
    this.matchList.load();
    this.favoriteService.getMatchFavSizeChange().subscribe(() => this.leaveWithoutMatches());
  }

  /** On the desktop: shows the favourite matches over the start page of the offer, or closes them again. */
  async toggleMatches(): Promise<void> {
    const isShown = this.favoritesHelperService.areShown();
    if (!isShown && this.getMatches().length === 0 && !this.matchList.hasFailed()) return;
    const start = `/${this.offerNavService.getStartRoute()}`;
    const here = this.location.path();
    // On the start page itself, the lists keep the sports that the address names.
    const address = here.split('?')[0] === start ? here : start;
    // The router answers null when the page is open already, and false when the player has gone elsewhere.
    const isOpened: boolean | null = await this.router.navigateByUrl(address);
    if (isOpened === false) return;
    this.favoritesHelperService.updatePrematchFavoritesToggled(!isShown);
  }

  private get language(): string {
    return this.translateService.getCurrentLang() ?? '';
  }

  /**
   * Closes the favourites when no match is left. Only on the desktop, because the phone also shows
   * favourite leagues there.
   */
  private leaveWithoutMatches(): void {
    if (
      this.favoriteService.getMatchFavoriteSet().size === 0 &&
      this.viewTypeService.isViewTypeDesktop()
    ) {
      this.favoritesHelperService.updatePrematchFavoritesToggled(false);
    }
  }
}
