import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ViewTypeService } from '../../../platform/start-up/view-type.service';
import { KioskHandlerService } from '../../../shared/kiosk/kiosk-handler.service';
import { PrematchSpecialService } from '../../state/prematch-special.service';
import { PrematchBreadcrumbsComponent } from '../breadcrumbs/prematch-breadcrumbs.component';
import { PrematchSpecialGroupComponent } from './market/prematch-special-group.component';

/** The markets of the match page. */
@Component({
  selector: 'tq-prematch-special-container',
  templateUrl: './prematch-special-container.component.html',
  imports: [PrematchBreadcrumbsComponent, PrematchSpecialGroupComponent, TranslatePipe],
})
export class PrematchSpecialContainerComponent {
  protected readonly prematchSpecialService = inject(PrematchSpecialService);
  protected readonly viewTypeService = inject(ViewTypeService);
  protected readonly isKioskMode = inject(KioskHandlerService).isKioskMode();
}
