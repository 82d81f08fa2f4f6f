import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { FreeBetBonus } from '../../../platform/account/balance-records';
import { DialogTitleComponent } from '../../../shared/dialogs/dialog-title/dialog-title.component';
import { BonusProgressComponent } from './bonus-progress.component';
import { BonusTermsComponent } from './bonus-terms.component';

/** Explains one bonus, or bonuses in general. */
@Component({
  selector: 'tq-user-bonus-info',
  templateUrl: './user-bonus-info.component.html',
  styleUrl: './user-bonus-info.component.css',
  imports: [BonusProgressComponent, BonusTermsComponent, DialogTitleComponent, TranslatePipe],
})
export class UserBonusInfoComponent {
  readonly freebetBonusInfo = input<FreeBetBonus>();
  readonly generalInfo = input(false);
}
