import { Component, computed, inject, input, model, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ViewTypeService } from '../../../platform/base/view-type.service';
import { FavToggleComponent } from '../../../shared/fav-toggle/fav-toggle.component';
import { PageFrameComponent } from '../../../shared/page-base/page-frame.component';
import { SportsSlideFilterComponent } from '../sport-chips/sports-slide-filter.component';
import { SearchComponent } from '../../../shared/search/search.component';
import { FavoritesHelperService } from '../../state/favorites-helper.service';
import { PrematchFavoritesService } from '../../state/prematch-favorites.service';
import { PrematchOfferSearchService } from '../../state/prematch-offer-search.service';
import { FavoriteMatchesComponent } from '../favorites/favorite-matches.component';
import { PrematchFavoritesComponent } from '../favorites/prematch-favorites.component';
import { TimeOfferFilterComponent } from '../offer-filters/time-offer-filter.component';
import { PrematchSearchResultsComponent } from '../search/prematch-search-results.component';

/**
 * The frame of the offer pages. On the desktop, filters and trees stand beside the page; on the phone
 * each page has its own. Search results and favourites are shown in place of the page's content.
 */
@Component({
  selector: 'tq-offer-page-frame',
  templateUrl: './offer-page-frame.component.html',
  styleUrl: './offer-page-frame.component.css',
  imports: [
    FavoriteMatchesComponent,
    FavToggleComponent,
    PageFrameComponent,
    PrematchFavoritesComponent,
    PrematchSearchResultsComponent,
    SportsSlideFilterComponent,
    SearchComponent,
    TimeOfferFilterComponent,
    TranslatePipe,
  ],
})
export class OfferPageFrameComponent {
  private readonly favoritesHelperService = inject(FavoritesHelperService);
  private readonly prematchOfferSearchService = inject(PrematchOfferSearchService);
  protected readonly favorites = inject(PrematchFavoritesService);
  protected readonly viewTypeService = inject(ViewTypeService);

  /** Element id of the banners. */
  readonly banner = input.required<string>();
  /**
   * Set on phone pages that open the favourites for themselves. All other pages open
   * and close them together.
   */
  readonly ownFavorites = model<boolean>();
  /** Shows sports, filters, search and favourites above the list on the phone. */
  readonly hasFilters = input(true);

  protected readonly hasFilterRow = computed(
    () => this.viewTypeService.isViewTypeMobile() && this.hasFilters(),
  );
  protected readonly isSearchOpen = signal(false);
  /** On the desktop the layout shows the search results in place of the whole page. */
  protected readonly showSearchResults = computed(
    () => this.hasFilterRow() && this.prematchOfferSearchService.isSearching(),
  );
  protected readonly showFavorites = computed(
    () => this.getOwnFavorites() ?? this.favoritesHelperService.getPrematchFavoritesToggled(),
  );

  protected toggleFavorites(): void {
    this.prematchOfferSearchService.updateShowSearchResult(false);
    const isShown = !this.showFavorites();
    if (this.getOwnFavorites() === undefined) {
      this.favoritesHelperService.updatePrematchFavoritesToggled(isShown);
    } else this.ownFavorites.set(isShown);
  }

  private getOwnFavorites(): boolean | undefined {
    if (this.viewTypeService.isViewTypeDesktop()) return undefined;
    return this.hasFilters() && this.ownFavorites();
  }
}
