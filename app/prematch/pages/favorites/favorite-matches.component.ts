import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ViewTypeService } from '../../../platform/base/page/view-type.service';
import { NotLoadedComponent } from '../../../shared/not-loaded/not-loaded.component';
import { ListRenewalService } from '../../../shared/offer/list-renewal.service';
import { PrematchFavoritesService } from '../../state/prematch-favorites.service';
import { SportBlocksComponent } from '../sport-blocks/sport-blocks.component';

/** Those of the player's favourite matches that are still in the offer. */
@Component({
  selector: 'tq-favorite-matches',
  template: `
    @let blocks = favorites.getSportBlocks();
    @if (favorites.matchList.hasFailed()) {
      <tq-not-loaded (tryAgain)="favorites.matchList.load()" />
    }
    @if (blocks.length > 0) {
      <tq-sport-blocks [blocks]="blocks" />
    } @else if (favorites.matchList.isLoading()) {
      <div class="rows-to-come"></div>
    } @else if (viewTypeService.isViewTypeDesktop() && !favorites.matchList.hasFailed()) {
      <!-- The phone says it for leagues and matches together. -->
      <p class="empty">
        <i class="icon-favorite" aria-hidden="true"></i
        >{{ 'no_matches_for_selected_filter' | translate }}
      </p>
    }
  `,
  imports: [NotLoadedComponent, SportBlocksComponent, TranslatePipe],
})
export class FavoriteMatchesComponent {
  protected readonly favorites = inject(PrematchFavoritesService);
  protected readonly viewTypeService = inject(ViewTypeService);

  constructor() {
    const { matchList } = this.favorites;
    inject(ListRenewalService).renew(matchList, () => matchList.get());
  }
}
