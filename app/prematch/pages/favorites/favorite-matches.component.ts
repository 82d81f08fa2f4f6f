import { Component, inject } from '@angular/core';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { NotLoadedComponent } from '../../../shared/not-loaded/not-loaded.component';
import { PrematchFavoritesService } from '../../state/prematch-favorites.service';
import { SportBlocksComponent } from '../sport-blocks/sport-blocks.component';

/** The player's favourite matches, as far as the offer has them. */
@Component({
  selector: 'tq-favorite-matches',
  template: `
    @let blocks = favorites.getSportBlocks();
    @if (blocks.length > 0) {
      <tq-sport-blocks [blocks]="blocks" />
    } @else if (favorites.matchList.hasFailed()) {
      <tq-not-loaded (tryAgain)="favorites.matchList.load()" />
    } @else if (favorites.matchList.isLoading()) {
      <ion-spinner name="crescent" />
    }
  `,
  styles: `
    ion-spinner {
      display: block;
      margin: 48px auto;
    }
  `,
  imports: [IonSpinner, NotLoadedComponent, SportBlocksComponent],
})
export class FavoriteMatchesComponent {
  protected readonly favorites = inject(PrematchFavoritesService);
}
