import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { FreeBetAccount } from '../../../platform/account/balance-records';
import { CurrencyFormatPipe } from '../../../platform/base/figures/currency-format.pipe';
import { toFullTime } from '../../../platform/base/figures/local-time';
import { BonusExplanationComponent } from './bonus-explanation.component';
import { BonusProgressComponent } from './bonus-progress.component';

/** The running bonuses of a free-bet account: how far each is played, and until when it can be. */
@Component({
  selector: 'tq-user-bonus',
  templateUrl: './user-bonus.component.html',
  styleUrl: './user-bonus.component.css',
  imports: [BonusExplanationComponent, BonusProgressComponent, CurrencyFormatPipe, TranslatePipe],
})
export class UserBonusComponent {
  readonly userFreeBetAccount = input.required<FreeBetAccount>();

  protected readonly toFullTime = toFullTime;
}
