import { Component, computed, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { DialogService } from '../../../shared/dialogs/dialog.service';
import { HighlightedSportKey } from '../../../shared/highlighted-sport-key';
import { NotLoadedComponent } from '../../../shared/not-loaded/not-loaded.component';
import { OfferSortService } from '../../../shared/offer/offer-sort.service';
import { SportChipsComponent } from '../../../shared/sport-chips/sport-chips.component';
import { FavoritesHelperService } from '../../state/favorites-helper.service';
import { OfferTreeService } from '../../state/offer-tree.service';

/** The sports of the prematch offer in a strip on the phone, the highlights first. */
@Component({
  selector: 'tq-sports-slide-filter',
  templateUrl: './sports-slide-filter.component.html',
  styleUrl: './sports-slide-filter.component.css',
  imports: [NotLoadedComponent, SportChipsComponent, TranslatePipe],
})
export class SportsSlideFilterComponent {
  private readonly dialogService = inject(DialogService);
  private readonly offerSortService = inject(OfferSortService);
  private readonly favoritesHelperService = inject(FavoritesHelperService);
  protected readonly offerTreeService = inject(OfferTreeService);

  protected readonly sports = computed(() =>
    this.offerSortService.sortSportCategories([...this.offerTreeService.getSports()], true),
  );

  /** The favourites are those of all sports. */
  protected readonly selected = computed(() =>
    this.favoritesHelperService.getPrematchFavoritesToggled()
      ? ''
      : this.offerTreeService.getSelectedSport(),
  );

  protected async openSportsList(): Promise<void> {
    const file = import('../../../shared/sport-chips/sport-categories-modal.component');
    const sports = this.offerTreeService.getSports().filter(({ id }) => id !== HighlightedSportKey);
    const dialog = await this.dialogService.openDialog({
      component: file.then((loaded) => loaded.SportCategoriesModalComponent),
      componentProps: {
        sports: this.offerSortService.sortSportCategories(sports),
        selected: this.offerTreeService.getSelectedSport(),
      },
      cssClass: 'popup-modal sport-list-popup-modal',
    });
    const { data } = await dialog.onDidDismiss<string>();
    if (data) this.offerTreeService.handleSportUpdate(data);
  }
}
