import { NgTemplateOutlet } from '@angular/common';
import { Component, inject, ViewEncapsulation } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { textOf } from '../../../platform/base/configuration/settings';
import { LocaleStateService } from '../../../platform/base/page/locale-state.service';
import { hasContentSite } from '../../../platform/content/content-site';
import { DialogService } from '../../../shared/dialogs/dialog.service';
import { KioskHandlerService } from '../../../shared/kiosk/kiosk-handler.service';
import { PinOfferTreeService } from '../../../shared/offer-tree/pin-offer-tree.service';
import { TreeHeadComponent } from '../../../shared/offer-tree/tree-head.component';
import { hasOfferFavorites } from '../../../shared/offer/has-offer-favorites';
import { AppNavigationRoutes } from '../../../shared/routes/app-navigation-routes';
import { PromotedLeaguesService } from '../../state/promoted-leagues.service';
import { PromoGroupsDeskComponent } from '../promo-groups/promo-groups-desk.component';
import { FavoritesTreeDeskComponent } from './favorites-tree-desk.component';
import { SportsTreeDeskComponent } from './sports-tree-desk.component';
import { TopLeaguesTreeDeskComponent } from './top-leagues-tree-desk.component';

/** The left column of the prematch offer on the desktop, with the trees of sports and leagues. */
@Component({
  selector: 'tq-offer-tree-desk',
  templateUrl: './offer-tree-desk.component.html',
  styleUrl: '../../../shared/offer-tree/side-tree.css',
  // The styles must also reach the sections of the tree, which are components of their own.
  encapsulation: ViewEncapsulation.None,
  host: { class: 'side-tree', '[class.pined--filter]': '!showAll()' },
  imports: [
    FavoritesTreeDeskComponent,
    NgTemplateOutlet,
    PromoGroupsDeskComponent,
    RouterLink,
    SportsTreeDeskComponent,
    TopLeaguesTreeDeskComponent,
    TranslatePipe,
    TreeHeadComponent,
  ],
})
export class OfferTreeDeskComponent {
  private readonly dialogService = inject(DialogService);
  private readonly localeStateService = inject(LocaleStateService);
  private readonly pinOfferTreeService = inject(PinOfferTreeService);

  protected readonly promoTags = inject(PromotedLeaguesService).getPromoTags();
  protected readonly isKiosk = inject(KioskHandlerService).isKioskMode();
  protected readonly hasFavorites = hasOfferFavorites();
  protected readonly hasContentSite = hasContentSite();
  protected readonly hasLists = textOf('externalLinks.download') !== '';

  protected showAll(): boolean {
    return this.pinOfferTreeService.showAll();
  }

  /** The printed offer and its additions, where no content site has a page for them. */
  openAdditionalList(): void {
    const file = import('../additional-list/additional-list.component');
    void this.dialogService.openDialog({
      component: file.then(({ AdditionalListComponent }) => AdditionalListComponent),
      cssClass: 'additional-list--modal',
    });
  }

  /** The operator's page with the printed offer and its additions. */
  protected getListsPage(): string {
    const slug = textOf('externalLinks.promoList');
    return `/${AppNavigationRoutes.PROMO}/${slug}-${this.localeStateService.getLocale()}`;
  }
}
