import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslatePipe } from '@ngx-translate/core';
import { isTrue } from '../../platform/base/configuration/settings';
import { offersWithdrawals } from '../../platform/payments/withdrawal-switches';
import { OptionListComponent } from '../../shared/option-list/option-list.component';
import type { ProfileOption } from '../../shared/option-list/profile-option';
import { AccountPageComponent } from '../../shared/page-base/account-page.component';
import { AppNavigationRoutes } from '../../shared/routes/app-navigation-routes';

const payIn: ProfileOption = {
  text: 't_confirm.payin',
  icon: 'icon-wallet',
  route: 'BANK_PAYIN',
};
const withdrawal: ProfileOption = {
  text: 'profile_menu.withdrawal',
  icon: 'icon-wallet-payout',
  route: 'BANK_PAYOUT',
};
const transfer: ProfileOption = {
  text: 'bank.qwel_transfer',
  icon: 'icon-send-friend',
  route: 'USER_TRANSFER',
};

/** The phone's menu of the ways to move money. */
@Component({
  selector: 'tq-user-bank-page',
  template: `
    <tq-account-page phoneIcon="icon-bank-circle" [pageTitle]="'pio-profile-bank' | translate">
      <tq-option-list list="phone" [options]="options" (picked)="goTo($event)" />
    </tq-account-page>
  `,
  imports: [AccountPageComponent, OptionListComponent, TranslatePipe],
})
export class UserBankPageComponent {
  private readonly navController = inject(NavController);

  protected readonly options = [
    payIn,
    ...(offersWithdrawals() ? [withdrawal] : []),
    ...(isTrue('OVIX_TRANSFER_ENABLE') ? [transfer] : []),
  ];

  protected goTo({ route }: ProfileOption): void {
    void this.navController.navigateForward(AppNavigationRoutes[route!]);
  }
}
