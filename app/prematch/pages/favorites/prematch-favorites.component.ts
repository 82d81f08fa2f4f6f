import { Component, inject, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { OfferCategory } from '../../../platform/offer/offer-records';
import { SportWithFlagComponent } from '../../../shared/league-flag/sport-with-flag.component';
import { NotLoadedComponent } from '../../../shared/not-loaded/not-loaded.component';
import { LeagueOpeningService } from '../../state/league-opening.service';
import { PrematchFavoritesService } from '../../state/prematch-favorites.service';
import { PhoneLeagueRowComponent } from '../phone-tree/phone-league-row.component';
import { FavoriteMatchesComponent } from './favorite-matches.component';
import { NoFavoritesComponent } from './no-favorites.component';

/** The player's favourite leagues and matches on the phone. */
@Component({
  selector: 'tq-prematch-favorites',
  templateUrl: './prematch-favorites.component.html',
  styleUrl: './prematch-favorites.component.css',
  imports: [
    FavoriteMatchesComponent,
    NoFavoritesComponent,
    NotLoadedComponent,
    PhoneLeagueRowComponent,
    SportWithFlagComponent,
    TranslatePipe,
  ],
})
export class PrematchFavoritesComponent {
  private readonly leagueOpeningService = inject(LeagueOpeningService);
  protected readonly favorites = inject(PrematchFavoritesService);

  /** Emits when the player taps the league whose page is already open, so that its favourites close. */
  readonly toggleFavMode$ = output<false>();

  protected openLeague(league: OfferCategory): void {
    if (this.leagueOpeningService.isLeaguePageOpen(league)) this.toggleFavMode$.emit(false);
    else this.leagueOpeningService.chooseLeague(league);
  }
}
