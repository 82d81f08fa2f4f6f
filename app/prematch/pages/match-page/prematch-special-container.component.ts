import { Component, computed, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ViewTypeService } from '../../../platform/base/page/view-type.service';
import { firstScreenStands } from '../../../shared/after-first-screen';
import { KioskHandlerService } from '../../../shared/kiosk/kiosk-handler.service';
import { marketHalves } from '../../../shared/odds/market-halves';
import {
  FIRST_MARKETS,
  firstMarketsOf,
  MoreMarketsComponent,
} from '../../../shared/odds/more-markets.component';
import { PrematchSpecialService } from '../../state/prematch-special.service';
import { PrematchBreadcrumbsComponent } from '../breadcrumbs/prematch-breadcrumbs.component';
import { PrematchSpecialGroupComponent } from './market/prematch-special-group.component';

/** The markets of the match page. */
@Component({
  selector: 'tq-prematch-special-container',
  templateUrl: './prematch-special-container.component.html',
  imports: [
    MoreMarketsComponent,
    PrematchBreadcrumbsComponent,
    PrematchSpecialGroupComponent,
    TranslatePipe,
  ],
})
export class PrematchSpecialContainerComponent {
  protected readonly prematchSpecialService = inject(PrematchSpecialService);
  protected readonly viewTypeService = inject(ViewTypeService);
  protected readonly isKioskMode = inject(KioskHandlerService).isKioskMode();
  protected readonly firstScreenStands = firstScreenStands;

  protected readonly groups = computed(() => this.prematchSpecialService.getBetPickGroups());
  /** After a change of the tab, the list begins at its top again. */
  protected readonly drawn = firstMarketsOf(() => [
    this.prematchSpecialService.getSelectedLine(),
    this.prematchSpecialService.getFavorites(),
  ]);
  protected readonly areFirstDrawn = computed(
    () => this.drawn() >= Math.min(FIRST_MARKETS, this.groups().length),
  );
  protected readonly halves = marketHalves(
    () => this.groups().slice(0, this.drawn()),
    () => this.prematchSpecialService.getSelectedLine(),
  );
}
