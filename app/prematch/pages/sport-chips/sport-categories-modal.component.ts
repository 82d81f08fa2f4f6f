import { Component, computed, inject } from '@angular/core';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { TranslatePipe } from '@ngx-translate/core';
import { FavoriteService } from '../../../platform/offer/favorite.service';
import { DialogTitleComponent } from '../../../shared/dialogs/dialog-title/dialog-title.component';
import { HighlightedSportKey } from '../../../shared/highlighted-sport-key';
import type { OfferNode } from '../../state/offer-node';
import { OfferSortService } from '../../state/offer-sort.service';
import { OfferTreeService } from '../../state/offer-tree.service';

/** A dialog with all sports of the offer. It returns the id of the chosen sport. */
@Component({
  selector: 'tq-sport-categories-modal',
  templateUrl: './sport-categories-modal.component.html',
  styleUrl: './sport-categories-modal.component.css',
  imports: [DialogTitleComponent, TranslatePipe],
})
export class SportCategoriesModalComponent {
  private readonly dialog = inject(IonModalToken);
  private readonly favoriteService = inject(FavoriteService);
  private readonly offerSortService = inject(OfferSortService);
  private readonly offerTreeService = inject(OfferTreeService);

  protected readonly categories = computed(() =>
    this.offerSortService.sortSportCategories(
      this.offerTreeService.getSports().filter(({ id }) => id !== HighlightedSportKey),
      true,
    ),
  );

  protected isSelected({ id }: OfferNode): boolean {
    return id === this.offerTreeService.getSelectedSport();
  }

  protected isFavorite({ id }: OfferNode): boolean {
    return this.favoriteService.sportFavoriteSet.has(id);
  }

  protected favClick({ id }: OfferNode): void {
    this.favoriteService.addOrRemoveSportFavorite(id);
  }

  protected changeCategory({ id }: OfferNode): void {
    void this.dialog.dismiss(id);
  }
}
