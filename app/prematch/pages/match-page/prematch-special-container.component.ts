import { Component, computed, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ViewTypeService } from '../../../platform/base/page/view-type.service';
import { firstScreenStands } from '../../../shared/after-first-screen';
import { KioskHandlerService } from '../../../shared/kiosk/kiosk-handler.service';
import { marketHalves } from '../../../shared/odds/market-halves';
import { firstRowsOf } from '../../../shared/scrolling/first-rows';
import { MoreRowsComponent } from '../../../shared/scrolling/more-rows.component';
import { PrematchSpecialService } from '../../state/prematch-special.service';
import { PrematchBreadcrumbsComponent } from '../breadcrumbs/prematch-breadcrumbs.component';
import { PrematchSpecialGroupComponent } from './market/prematch-special-group.component';

const FIRST_GROUPS = 10;
const GROUPS_PER_STEP = 20;
/** A market can have a hundred odds, and a phone stands still until all of them are drawn. */
const GROUPS_PER_FRAME = 1;

/** The markets of the match page. */
@Component({
  selector: 'tq-prematch-special-container',
  templateUrl: './prematch-special-container.component.html',
  imports: [
    MoreRowsComponent,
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
  protected readonly firstGroups = FIRST_GROUPS;
  protected readonly groupsPerStep = GROUPS_PER_STEP;
  protected readonly groupsPerFrame = GROUPS_PER_FRAME;

  protected readonly groups = computed(() => this.prematchSpecialService.getBetPickGroups());
  /** After a change of the tab, the list begins at its top again. */
  protected readonly drawn = firstRowsOf(
    () => [
      this.prematchSpecialService.getSelectedLine(),
      this.prematchSpecialService.getFavorites(),
    ],
    () => FIRST_GROUPS,
    GROUPS_PER_FRAME,
  );
  protected readonly areFirstDrawn = computed(
    () => this.drawn() >= Math.min(FIRST_GROUPS, this.groups().length),
  );
  protected readonly halves = marketHalves(
    () => this.groups().slice(0, this.drawn()),
    () => this.prematchSpecialService.getSelectedLine(),
  );
}
