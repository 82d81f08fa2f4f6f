/*
 * Shows the balance in units, separator and decimals beside a button that hides it, and offers to
 * pay in. The balance and the player come as streams turned into signals, so the template follows
 * every new value by itself. The eye button flips one local signal, on which the amount, the icon
 * and the spoken label all depend.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { BalanceService } from '../../platform/account/balance.service';
import { UserInfoService } from '../../platform/account/user-info.service';
import { amountParts } from '../../platform/base/figures/number-format';
import { ModalsHelperService } from '../../shared/dialogs/modals-helper.service';

/** The player's money in the bar over a game. Each game shows it at first, whatever he has chosen elsewhere. */
@Component({
  selector: 'tq-game-balance',
  template: `
    @if (showBalance() && amount(); as parts) {
      <span class="amount"
        >{{ parts.units
        }}<span class="header--balance-decimal"
          >{{ parts.separator }}{{ parts.decimals }}</span
        ></span
      >
    }
    <button
      type="button"
      class="icon-btn"
      [attr.aria-label]="
        (showBalance() ? 'header.hide_balance' : 'header.show_balance') | translate
      "
      (click)="showBalance.set(!showBalance())"
    >
      <i
        class="icon-default-sm"
        [class]="showBalance() ? 'icon-eye' : 'icon-eye-off'"
        aria-hidden="true"
      ></i>
    </button>
    @if (player()?.registrationStatus === null) {
      <button type="button" id="casino-header-payin-btn" class="btn" (click)="payIn()">
        {{ 'global.payin' | translate }}
      </button>
    }
  `,
  styleUrl: './game-balance.component.css',
  imports: [TranslatePipe],
})
export class GameBalanceComponent {
  private readonly modalsHelperService = inject(ModalsHelperService);
  private readonly balance = toSignal(inject(BalanceService).getInternetBalanceSubject());

  /**
   * Undefined until the first user info arrives. The template compares `registrationStatus` with
   * exactly null, so the pay-in button also stays away while the player is unknown.
   */
  protected readonly player = toSignal(inject(UserInfoService).getUserInfoSubs());
  /**
   * Before the first balance, `amountParts` gets undefined. The template draws no amount while the
   * result is falsy, but the eye button stays.
   */
  protected readonly amount = computed(() => amountParts(this.balance()?.balance));
  protected readonly showBalance = signal(true);

  /** Over the game, which goes on meanwhile. */
  protected payIn(): void {
    this.modalsHelperService.openBankPayinModal();
  }
}
