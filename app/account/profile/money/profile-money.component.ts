import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslatePipe } from '@ngx-translate/core';
import { filter } from 'rxjs';
import { BalanceReadsService } from '../../../platform/account/balance-reads.service';
import { BalanceService } from '../../../platform/account/balance.service';
import { GiftService } from '../../../platform/account/gift.service';
import { isOn } from '../../../platform/base/configuration/settings';
import { CurrencyFormatPipe } from '../../../platform/base/figures/currency-format.pipe';
import { ViewTypeService } from '../../../platform/base/page/view-type.service';
import { AppNavigationRoutes } from '../../../shared/routes/app-navigation-routes';
import { BonusExplanationComponent } from '../bonus/bonus-explanation.component';
import { UserBonusComponent } from '../bonus/user-bonus.component';
import { bonusRows } from './bonus-rows';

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
  private readonly balanceService = inject(BalanceService);
  protected readonly viewTypeService = inject(ViewTypeService);

  protected readonly gifts = inject(GiftService).giftsState;

  /** Stays while the popover closes after a logout. */
  protected readonly cash = toSignal(
    this.balanceService.getInternetBalanceSubject().pipe(filter((state) => state !== null)),
  );
  protected readonly freeBetAccount = toSignal(this.balanceService.getFreebetBalanceSubject());
  private readonly showFreeBet = isOn('showFreeBet');
  protected readonly bonus = computed(() => {
    const account = this.freeBetAccount();
    if (!account || !this.showFreeBet) return null;
    return bonusRows(account, this.viewTypeService.isViewTypeMobile());
  });

  constructor() {
    inject(BalanceReadsService).renew();
  }

  protected openGifts(): void {
    void this.navController.navigateForward(AppNavigationRoutes.PROFILE_GIFTS);
    void this.popover.dismiss();
  }
}
