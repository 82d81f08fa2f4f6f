import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { FreeBetBonus } from '../../../platform/account/balance-records';
import { countingAccount } from '../../../platform/account/bonus-conditions';
import { CurrencyFormatPipe } from '../../../platform/base/figures/currency-format.pipe';
import { toFullTime } from '../../../platform/base/figures/local-time';
import { OddPipe } from '../../../platform/base/figures/odd.pipe';
import { casinoMultiplier } from './bonus-progress';

/** What one bonus asks of the player; without a bonus, how bonuses work in general. */
@Component({
  selector: 'tq-bonus-terms',
  templateUrl: './bonus-terms.component.html',
  styles: `
    :host {
      display: contents;
    }
    b {
      font-weight: var(--fw-label);
    }
  `,
  imports: [CurrencyFormatPipe, NgTemplateOutlet, OddPipe, TranslatePipe],
})
export class BonusTermsComponent {
  readonly bonus = input<FreeBetBonus>();

  protected readonly onlyAccount = computed(() => {
    const bonus = this.bonus();
    return bonus ? countingAccount(bonus) : null;
  });
  protected readonly toFullTime = toFullTime;
  protected readonly casinoMultiplier = computed(() => {
    const bonus = this.bonus();
    return bonus && this.onlyAccount() === 'cash' ? casinoMultiplier(bonus) : undefined;
  });
}
