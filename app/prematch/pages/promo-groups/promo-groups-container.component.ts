import { Component, inject } from '@angular/core';
import { FavoriteService } from '../../../platform/offer/favorite.service';
import type { OfferCategory } from '../../../platform/offer/offer-records';
import { PhoneLeagueRowComponent } from '../phone-tree/phone-league-row.component';
import { PhoneSectionComponent } from '../phone-tree/phone-section.component';
import { PromoGroups } from './promo-groups';
import { PromoGroupsNoteComponent } from './promo-groups-note.component';

/** A promo tag among the lists of the phone. */
@Component({
  selector: 'tq-promo-groups-container',
  templateUrl: './promo-groups-container.component.html',
  styleUrl: './promo-groups-container.component.css',
  imports: [PhoneLeagueRowComponent, PhoneSectionComponent, PromoGroupsNoteComponent],
})
export class PromoGroupsContainerComponent extends PromoGroups {
  private readonly favoriteService = inject(FavoriteService);

  protected isFavorite({ type, id }: OfferCategory): boolean {
    const { leagueGroupFavoriteSet, leagueFavoriteSet } = this.favoriteService;
    return (type === 'GROUP' ? leagueGroupFavoriteSet : leagueFavoriteSet).has(id);
  }

  protected updateFav({ type, id }: OfferCategory): void {
    if (type === 'GROUP') this.favoriteService.addOrRemoveLeagueGroupFavorite(id);
    else this.favoriteService.addOrRemoveLeagueFavorite(id);
  }
}
