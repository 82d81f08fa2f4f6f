import { Component, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { FreeBetAccount, FreeBetBonus } from '../../../platform/account/balance-records';
import { CurrencyFormatPipe } from '../../../platform/base/currency-format.pipe';
import { DialogService } from '../../../shared/dialogs/dialog.service';
import { BonusProgressComponent } from './bonus-progress.component';
import { UserBonusInfoComponent } from './user-bonus-info.component';

/** The running bonuses of a free-bet account. */
@Component({
  selector: 'tq-user-bonus',
  templateUrl: './user-bonus.component.html',
  styleUrl: './user-bonus.component.css',
  imports: [BonusProgressComponent, CurrencyFormatPipe, TranslatePipe],
})
export class UserBonusComponent {
  private readonly dialogService = inject(DialogService);

  readonly userFreeBetAccount = input.required<FreeBetAccount>();

  protected showFreeBetInfo(bonus: FreeBetBonus): void {
    void this.dialogService.openDialog({
      component: UserBonusInfoComponent,
      componentProps: { freebetBonusInfo: bonus },
      cssClass: 'custom-modal',
    });
  }
}
