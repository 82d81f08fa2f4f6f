import { Component, computed, inject, input } from '@angular/core';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { TranslatePipe } from '@ngx-translate/core';
import { FavoriteService } from '../../platform/offer/favorite.service';
import { DialogTitleComponent } from '../dialogs/dialog-title/dialog-title.component';
import { hasOfferFavorites } from '../offer/has-offer-favorites';

interface Sport {
  id: string;
  name: string;
}

/** A dialog to choose one of the given sports, the favourites first. It returns the id of the sport. */
@Component({
  selector: 'tq-sport-categories-modal',
  templateUrl: './sport-categories-modal.component.html',
  styleUrl: './sport-categories-modal.component.css',
  imports: [DialogTitleComponent, TranslatePipe],
})
export class SportCategoriesModalComponent {
  private readonly dialog = inject(IonModalToken);
  private readonly favoriteService = inject(FavoriteService);
  protected readonly hasFavorites = hasOfferFavorites();

  readonly sports = input.required<Sport[]>();
  readonly selected = input<string>();

  protected readonly categories = computed(() => [
    ...this.sports().filter((sport) => this.isFavorite(sport)),
    ...this.sports().filter((sport) => !this.isFavorite(sport)),
  ]);

  protected isFavorite({ id }: Sport): boolean {
    return this.favoriteService.sportFavoriteSet.has(id);
  }

  protected favClick({ id }: Sport): void {
    this.favoriteService.addOrRemoveSportFavorite(id);
  }

  protected changeCategory({ id }: Sport): void {
    void this.dialog.dismiss(id);
  }
}
