import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { BalanceService } from '../../../platform/account/balance.service';
import { blockedAmount, usableFreeBet } from '../../../platform/account/free-bet';
import { isVerified } from '../../../platform/account/player-records';
import { UserInfoService } from '../../../platform/account/user-info.service';
import { isOn, textOf } from '../../../platform/base/configuration/settings';
import { CurrencyFormatPipe } from '../../../platform/base/figures/currency-format.pipe';
import { UserProfileService } from '../../../shared/player/user-profile.service';
import { BonusExplanationComponent } from '../bonus/bonus-explanation.component';
import { UserBonusComponent } from '../bonus/user-bonus.component';

/** Who is logged in, his money and bonuses, and the help line, in the right column beside the account pages. */
@Component({
  selector: 'tq-profile-status',
  templateUrl: './profile-status.component.html',
  styleUrl: './profile-status.component.css',
  imports: [BonusExplanationComponent, CurrencyFormatPipe, TranslatePipe, UserBonusComponent],
})
export class ProfileStatusComponent {
  private readonly balanceService = inject(BalanceService);
  private readonly userProfileService = inject(UserProfileService);

  protected readonly player = toSignal(inject(UserInfoService).getUserInfoSubs());
  protected readonly extraDetails = toSignal(this.userProfileService.getProfileExtraDetails());
  protected readonly name = computed(() => {
    const { nickname, firstname, lastname, username } = this.player()!;
    // Players have no name before the second step of their registration.
    return nickname || [firstname, lastname].filter(Boolean).join(' ') || username;
  });
  protected readonly isVerified = computed(() => isVerified(this.player()));

  protected readonly cash = toSignal(this.balanceService.getInternetBalanceSubject());
  protected readonly showFreeBet = isOn('showFreeBet');
  private readonly freeBetAccount = toSignal(this.balanceService.getFreebetBalanceSubject());
  protected readonly bonus = computed(() => {
    const account = this.freeBetAccount();
    return account ? usableFreeBet(account) : undefined;
  });
  protected readonly lockedBonuses = computed(() => {
    const account = this.freeBetAccount();
    return account && blockedAmount(account) > 0 ? account : undefined;
  });

  protected readonly telephones = [
    textOf('externalLinks.telephone'),
    textOf('externalLinks.secondaryTelephone'),
  ].filter(Boolean);
}
