import { Component, inject, ViewEncapsulation } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { KioskHandlerService } from '../../../shared/kiosk/kiosk-handler.service';
import { PinOfferTreeService } from '../../../shared/offer-tree/pin-offer-tree.service';
import { PromotedLeaguesService } from '../../state/promoted-leagues.service';
import { PrematchFavoritesComponent } from '../favorites/prematch-favorites.component';
import { PromoGroupsContainerComponent } from '../promo-groups/promo-groups-container.component';
import { SportsTreeDeskComponent } from './sports-tree-desk.component';
import { TopLeaguesTreeDeskComponent } from './top-leagues-tree-desk.component';

/** The left column of the prematch offer on the desktop. */
@Component({
  selector: 'tq-offer-tree-desk',
  templateUrl: './offer-tree-desk.component.html',
  styleUrl: '../../../shared/offer-tree/side-tree.css',
  // The sections inside are drawn with it as well.
  encapsulation: ViewEncapsulation.None,
  host: { class: 'side-tree', '[class.pined--filter]': '!showAll()' },
  imports: [
    PrematchFavoritesComponent,
    PromoGroupsContainerComponent,
    SportsTreeDeskComponent,
    TopLeaguesTreeDeskComponent,
    TranslatePipe,
  ],
})
export class OfferTreeDeskComponent {
  private readonly pinOfferTreeService = inject(PinOfferTreeService);

  protected readonly promoTags = inject(PromotedLeaguesService).getPromoTags();
  protected readonly isKiosk = inject(KioskHandlerService).isKioskMode();

  protected showAll(): boolean {
    return this.pinOfferTreeService.showAll();
  }

  protected isPinned(): boolean {
    return this.pinOfferTreeService.getPinnedTree();
  }

  protected pinUnpin(pinned: boolean): void {
    this.pinOfferTreeService.updatePinnedTree(pinned);
  }
}
