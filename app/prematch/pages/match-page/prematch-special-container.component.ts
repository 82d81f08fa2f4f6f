import { Component, computed, inject, linkedSignal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ViewTypeService } from '../../../platform/base/page/view-type.service';
import { firstScreenStands } from '../../../shared/after-first-screen';
import { KioskHandlerService } from '../../../shared/kiosk/kiosk-handler.service';
import { marketHalves } from '../../../shared/odds/market-halves';
import { firstRows } from '../../../shared/scrolling/first-rows';
import { MoreRowsComponent } from '../../../shared/scrolling/more-rows.component';
import { PrematchSpecialService } from '../../state/prematch-special.service';
import { PrematchBreadcrumbsComponent } from '../breadcrumbs/prematch-breadcrumbs.component';
import { PrematchSpecialGroupComponent } from './market/prematch-special-group.component';

const FIRST_GROUPS = 10;
const GROUPS_PER_STEP = 20;
/** A market has as many odds as several rows of a list. */
const GROUPS_PER_FRAME = 3;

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

  protected readonly groups = computed(() => this.prematchSpecialService.getBetPickGroups());
  /** After a change of the tab, the list begins at its top again. */
  protected readonly pageSize = linkedSignal({
    source: () => this.prematchSpecialService.getSelectedLine(),
    computation: () => FIRST_GROUPS,
  });
  private readonly firstDrawn = firstRows(FIRST_GROUPS, GROUPS_PER_FRAME);
  protected readonly areFirstDrawn = computed(() => this.firstDrawn() === FIRST_GROUPS);
  protected readonly halves = marketHalves(
    () => this.groups().slice(0, this.areFirstDrawn() ? this.pageSize() : this.firstDrawn()),
    () => this.prematchSpecialService.getSelectedLine(),
  );
}
