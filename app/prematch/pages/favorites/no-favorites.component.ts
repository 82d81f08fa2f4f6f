import { Component, computed, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { FavoriteService } from '../../../platform/offer/favorite.service';
import { PrematchFavoritesService } from '../../state/prematch-favorites.service';

/** The text for players without favourite leagues and matches. */
@Component({
  selector: 'tq-no-favorites',
  template: `
    @if (isEmpty()) {
      <p class="empty">
        <i class="icon-favorite" aria-hidden="true"></i>
        {{ text() | translate }}
      </p>
    }
  `,
  imports: [TranslatePipe],
})
export class NoFavoritesComponent {
  private readonly favoriteService = inject(FavoriteService);
  private readonly favorites = inject(PrematchFavoritesService);

  protected readonly isEmpty = computed(
    () =>
      this.favorites.getCount() === 0 &&
      [this.favorites.leagueList, this.favorites.matchList].every(
        (list) => list.get() && !list.hasFailed(),
      ),
  );
  protected readonly text = computed(() => {
    const { leagueFavoriteSet, matchFavoriteMap } = this.favoriteService;
    const hasStars = leagueFavoriteSet.size + matchFavoriteMap.size > 0;
    return hasStars ? 'no_matches_for_selected_filter' : 'offer.no_favorites';
  });
}
