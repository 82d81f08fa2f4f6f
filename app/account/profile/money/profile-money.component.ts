import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslatePipe } from '@ngx-translate/core';
import { filter, merge, scan, share } from 'rxjs';
import type { BalanceState } from '../../../platform/account/balance-records';
import { BalanceService } from '../../../platform/account/balance.service';
import { GiftService } from '../../../platform/account/gift.service';
import { UserService } from '../../../platform/account/user.service';
import { isOn } from '../../../platform/base/configuration/settings';
import { CurrencyFormatPipe } from '../../../platform/base/figures/currency-format.pipe';
import { ViewTypeService } from '../../../platform/base/page/view-type.service';
import { AppNavigationRoutes } from '../../../shared/routes/app-navigation-routes';
import { BonusExplanationComponent } from '../bonus/bonus-explanation.component';
import { UserBonusComponent } from '../bonus/user-bonus.component';
import { bonusRows } from './bonus-rows';
import { keepReserved } from './keep-reserved';

const nothingRead: Partial<BalanceState> = { reserved: 0 };

/** The player's balances, bonuses and gifts in the profile popover. */
@Component({
  selector: 'tq-profile-money',
  templateUrl: './profile-money.component.html',
  styleUrl: './profile-money.component.css',
  imports: [BonusExplanationComponent, CurrencyFormatPipe, TranslatePipe, UserBonusComponent],
})
export class ProfileMoneyComponent {
  private readonly popover = inject(IonModalToken);
  private readonly navController = inject(NavController);
  private readonly userService = inject(UserService);
  private readonly balanceService = inject(BalanceService);
  protected readonly viewTypeService = inject(ViewTypeService);

  protected readonly gifts = inject(GiftService).giftsState;

  /** The balance that arrived last. */
  protected readonly cash = toSignal(
    merge(
      this.userService.getUserAccountInfo(),
      this.balanceService.getInternetBalanceSubject(),
    ).pipe(
      filter((state) => state !== null),
      scan(keepReserved, nothingRead),
    ),
    { initialValue: nothingRead },
  );

  private readonly freeBetAccounts = this.userService.getUserFreeBetAccountInfo().pipe(
    filter((account) => account !== null),
    share(),
  );
  protected readonly freeBetAccount = toSignal(this.freeBetAccounts);
  private readonly freeBet = toSignal(
    merge(this.freeBetAccounts, this.balanceService.getFreebetBalanceSubject()).pipe(
      filter((state) => state !== null),
    ),
  );
  private readonly showFreeBet = isOn('showFreeBet');
  protected readonly bonus = computed(() => {
    const account = this.freeBetAccount();
    if (!account || !this.showFreeBet) return null;
    return bonusRows(account, this.freeBet()?.balance, this.viewTypeService.isViewTypeMobile());
  });

  protected openGifts(): void {
    void this.navController.navigateForward(AppNavigationRoutes.PROFILE_GIFTS);
    void this.popover.dismiss();
  }
}
