import { Component, computed, inject, input, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ViewTypeService } from '../../../platform/base/page/view-type.service';
import { findHeading } from '../../../shared/focus/find-heading';
import { FavToggleComponent } from '../../../shared/fav-toggle/fav-toggle.component';
import { KioskHandlerService } from '../../../shared/kiosk/kiosk-handler.service';
import { leadFocusOn } from '../../../shared/focus/lead-focus-on';
import { PageFrameComponent } from '../../../shared/page-base/page-frame.component';
import { SearchComponent } from '../../../shared/search/search.component';
import { FavoritesHelperService } from '../../state/favorites-helper.service';
import { PrematchFavoritesService } from '../../state/prematch-favorites.service';
import { PrematchOfferSearchService } from '../../state/prematch-offer-search.service';
import { PrematchBreadcrumbsComponent } from '../breadcrumbs/prematch-breadcrumbs.component';
import { FavoriteMatchesComponent } from '../favorites/favorite-matches.component';
import { PrematchFavoritesComponent } from '../favorites/prematch-favorites.component';
import { TimeOfferFilterComponent } from '../offer-filters/time-offer-filter.component';
import { PrematchSearchResultsComponent } from '../search/prematch-search-results.component';
import { SportsSlideFilterComponent } from '../sport-chips/sports-slide-filter.component';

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
    PrematchBreadcrumbsComponent,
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
  protected readonly isKiosk = inject(KioskHandlerService).isKioskMode();

  /** Element id of the banners. */
  readonly banner = input.required<string>();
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
  protected readonly showFavorites = computed(() =>
    this.favoritesHelperService.getPrematchFavoritesToggled(),
  );

  constructor() {
    // A favourite goes with the star that the player has taken away, and the last one leaves only a text.
    leadFocusOn(
      () => [this.favorites.getLeagues(), this.favorites.getMatches()],
      (page) =>
        findHeading(page, 'h1') ??
        findHeading(page, 'h2') ??
        page.querySelector<HTMLElement>('.empty'),
    );
  }

  protected toggleFavorites(): void {
    this.prematchOfferSearchService.updateShowSearchResult(false);
    this.favoritesHelperService.updatePrematchFavoritesToggled(!this.showFavorites());
  }
}
