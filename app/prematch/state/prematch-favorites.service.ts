import { computed, inject, Service } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { map, merge } from 'rxjs';
import { CategoriesService } from '../../platform/offer/categories.service';
import { FavoriteService } from '../../platform/offer/favorite.service';
import { ownAnnex } from '../../platform/offer/filter-params';
import { PrematchService } from '../../platform/offer/prematch.service';
import { ViewTypeService } from '../../platform/base/view-type.service';
import { FavoritesHelperService } from './favorites-helper.service';
import { filterOrLanguageChanges } from './filter-or-language-changes';
import { FilterParamsImplService } from './filter-params-impl.service';
import { LoadedList } from './loaded-list';
import { OfferSortService } from './offer-sort.service';
import { OfferTreeService } from './offer-tree.service';
import { PrematchDisplayService } from './prematch-display.service';
import { PrematchOfferSearchService } from './prematch-offer-search.service';

/** The player's favourite leagues and matches, as far as the offer has them under the time filter. */
@Service()
export class PrematchFavoritesService {
  private readonly translateService = inject(TranslateService);
  private readonly categoriesService = inject(CategoriesService);
  private readonly prematchService = inject(PrematchService);
  private readonly favoriteService = inject(FavoriteService);
  private readonly viewTypeService = inject(ViewTypeService);
  private readonly filterParamsService = inject(FilterParamsImplService);
  private readonly favoritesHelperService = inject(FavoritesHelperService);
  private readonly prematchOfferSearchService = inject(PrematchOfferSearchService);
  private readonly prematchDisplayService = inject(PrematchDisplayService);
  private readonly offerTreeService = inject(OfferTreeService);
  private readonly offerSortService = inject(OfferSortService);

  private readonly changes = filterOrLanguageChanges();

  /** How the leagues are loading; `getLeagues` gives them. */
  readonly leagueList = new LoadedList(
    () =>
      this.categoriesService
        .getCategoryTreeForFavoriteLeagues(
          this.language,
          '',
          ownAnnex(),
          this.filterParamsService.getSelectedFilter(),
          [...this.favoriteService.leagueFavoriteSet].map(Number),
        )
        .pipe(map((reply) => reply?.categories ?? [])),
    merge(this.changes, this.favoriteService.getLeagueFavObservable()),
  );

  /** How the matches are loading; `getMatches` gives them. */
  readonly matchList = new LoadedList(
    () =>
      this.prematchService
        .getOfferForFavoriteMatches(
          this.language,
          '',
          ownAnnex(),
          this.filterParamsService.getSelectedFilter(),
          [...this.favoriteService.getMatchFavoriteSet()].map(Number),
        )
        .pipe(map(({ esMatches = [] }) => esMatches)),
    merge(this.changes, this.favoriteService.getMatchFavSizeChange()),
  );

  /** Without those that just lost their star. */
  readonly getLeagues = computed(() =>
    (this.leagueList.get() ?? []).filter(({ id }) =>
      this.favoriteService.leagueFavoriteSet.has(id),
    ),
  );
  readonly getMatches = computed(() =>
    (this.matchList.get() ?? []).filter(({ id }) =>
      this.favoriteService.getMatchFavoriteSet().has(String(id)),
    ),
  );
  readonly getSportBlocks = computed(() => this.offerSortService.groupBySport(this.getMatches()));
  /** For the badge of the phone. A favourite match of a favourite league counts twice. */
  readonly getCount = computed(() =>
    this.getLeagues().reduce((sum, { count }) => sum + count, this.getMatches().length),
  );

  constructor() {
    this.leagueList.load();
    this.matchList.load();
    this.favoriteService.getMatchFavSizeChange().subscribe(() => this.leaveWithoutMatches());
  }

  /** On desktop: shows the favourite matches in place of the offer, or the highlights again. */
  toggleMatches(): void {
    const isShown = this.favoritesHelperService.getPrematchFavoritesToggled();
    if (!isShown && this.getMatches().length === 0 && !this.matchList.hasFailed()) return;
    this.prematchOfferSearchService.updateShowSearchResult(false);
    this.prematchDisplayService.clear();
    this.offerTreeService.deselectOfferTree(true);
    this.favoritesHelperService.updatePrematchFavoritesToggled(!isShown);
  }

  private get language(): string {
    return this.translateService.getCurrentLang() ?? '';
  }

  /** The phone also shows favourite leagues there, and stays. */
  private leaveWithoutMatches(): void {
    if (
      this.favoriteService.getMatchFavoriteSet().size === 0 &&
      this.viewTypeService.isViewTypeDesktop()
    ) {
      this.favoritesHelperService.updatePrematchFavoritesToggled(false);
    }
  }
}
