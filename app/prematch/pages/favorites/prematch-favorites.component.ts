import { Component, computed, inject, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { FavoriteService } from '../../../platform/offer/favorite.service';
import type { OfferCategory } from '../../../platform/offer/offer-records';
import { SportWithFlagComponent } from '../../../shared/league-flag/sport-with-flag.component';
import { NotLoadedComponent } from '../../../shared/not-loaded/not-loaded.component';
import { LeagueOpeningService } from '../../state/league-opening.service';
import { PrematchFavoritesService } from '../../state/prematch-favorites.service';
import { PhoneLeagueRowComponent } from '../phone-tree/phone-league-row.component';
import { FavoriteMatchesComponent } from './favorite-matches.component';

/** The player's favourite leagues and matches on the phone. */
@Component({
  selector: 'tq-prematch-favorites',
  templateUrl: './prematch-favorites.component.html',
  styleUrl: './prematch-favorites.component.css',
  imports: [
    FavoriteMatchesComponent,
    NotLoadedComponent,
    PhoneLeagueRowComponent,
    SportWithFlagComponent,
    TranslatePipe,
  ],
})
export class PrematchFavoritesComponent {
  private readonly favoriteService = inject(FavoriteService);
  private readonly leagueOpeningService = inject(LeagueOpeningService);
  protected readonly favorites = inject(PrematchFavoritesService);

  /** The player taps the league whose page is open already. */
  readonly toggleFavMode$ = output<false>();

  protected readonly isEmpty = computed(
    () =>
      this.favorites.getCount() === 0 &&
      [this.favorites.leagueList, this.favorites.matchList].every(
        (list) => list.get() && !list.hasFailed(),
      ),
  );
  protected readonly emptyText = computed(() => {
    const { leagueFavoriteSet, matchFavoriteMap } = this.favoriteService;
    const hasStars = leagueFavoriteSet.size + matchFavoriteMap.size > 0;
    return hasStars ? 'no_matches_for_selected_filter' : 'offer.no_favorites';
  });

  protected openLeague(league: OfferCategory): void {
    if (this.leagueOpeningService.isLeaguePageOpen(league)) this.toggleFavMode$.emit(false);
    else this.leagueOpeningService.chooseLeague(league);
  }

  protected updateFav({ id }: OfferCategory): void {
    this.favoriteService.addOrRemoveLeagueFavorite(id);
  }
}
