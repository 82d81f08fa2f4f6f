import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { PrematchSpecialService } from '../../state/prematch-special.service';
import { PrematchSpecialGroupComponent } from './market/prematch-special-group.component';

/** The markets of the match page. */
@Component({
  selector: 'tq-prematch-special-container',
  templateUrl: './prematch-special-container.component.html',
  imports: [PrematchSpecialGroupComponent, TranslatePipe],
})
export class PrematchSpecialContainerComponent {
  private readonly prematchSpecialService = inject(PrematchSpecialService);

  protected readonly groups = () => this.prematchSpecialService.getBetPickGroups();
}
