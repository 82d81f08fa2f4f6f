import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { SportWithFlagComponent } from '../../../shared/league-flag/sport-with-flag.component';
import { NotLoadedComponent } from '../../../shared/not-loaded/not-loaded.component';
import { OfferChoiceService } from '../../state/offer-choice.service';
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
  protected readonly offerChoiceService = inject(OfferChoiceService);
  protected readonly favorites = inject(PrematchFavoritesService);
}
