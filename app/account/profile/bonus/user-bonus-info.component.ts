import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { FreeBetBonus } from '../../../platform/account/balance-records';
import { toFullDay } from '../../../platform/base/local-time';
import { CurrencyFormatPipe } from '../../../platform/base/currency-format.pipe';
import { OddPipe } from '../../../platform/base/odd.pipe';
import { DialogTitleComponent } from '../../../shared/dialogs/dialog-title/dialog-title.component';
import { casinoMultiplier } from './bonus-progress';
import { BonusProgressComponent } from './bonus-progress.component';

/** Explains one bonus, or bonuses in general. */
@Component({
  selector: 'tq-user-bonus-info',
  templateUrl: './user-bonus-info.component.html',
  styleUrl: './user-bonus-info.component.css',
  imports: [
    BonusProgressComponent,
    CurrencyFormatPipe,
    DialogTitleComponent,
    NgTemplateOutlet,
    OddPipe,
    TranslatePipe,
  ],
})
export class UserBonusInfoComponent {
  readonly freebetBonusInfo = input<FreeBetBonus>();
  readonly generalInfo = input(false);

  /** The account whose stakes count towards the bonus; null when both or none do. */
  protected readonly onlyAccount = computed(() => {
    const bonus = this.freebetBonusInfo();
    if (Boolean(bonus?.turnoversFreebetAccount) === Boolean(bonus?.turnoversOnlineAccount)) {
      return null;
    }
    return bonus!.turnoversFreebetAccount ? 'bonus' : 'internet';
  });
  protected readonly toFullDay = toFullDay;
  protected readonly casinoMultiplier = computed(() => {
    const bonus = this.freebetBonusInfo();
    return bonus && this.onlyAccount() === 'internet' ? casinoMultiplier(bonus) : undefined;
  });
}
