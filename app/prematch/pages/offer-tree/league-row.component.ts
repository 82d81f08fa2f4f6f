import { Component, inject, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { FavoriteService } from '../../../platform/offer/favorite.service';
import type { OfferCategory } from '../../../platform/offer/offer-records';
import { hasOfferFavorites } from '../../../shared/offer/has-offer-favorites';
import { nameOrExtras } from '../name-or-extras';

/** A league in the side tree of the desktop. Elements inside this one stand before its name. */
@Component({
  selector: 'tq-league-row',
  templateUrl: './league-row.component.html',
  host: { class: 'tree-row', '[class.selected]': 'selected()' },
  imports: [TranslatePipe],
})
export class LeagueRowComponent {
  private readonly favoriteService = inject(FavoriteService);
  protected readonly hasFavorites = hasOfferFavorites();

  readonly league = input.required<Pick<OfferCategory, 'id' | 'name' | 'count'>>();
  /** The matches of the league are listed. */
  readonly selected = input(false);
  readonly choose = output();

  protected readonly name = nameOrExtras(() => this.league().name);

  protected isFavorite(): boolean {
    return this.favoriteService.leagueFavoriteSet.has(this.league().id);
  }

  protected updateFav(): void {
    this.favoriteService.addOrRemoveLeagueFavorite(this.league().id);
  }
}
