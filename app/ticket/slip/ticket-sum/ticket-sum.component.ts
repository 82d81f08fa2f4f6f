import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { GlobalConfig } from '../../../platform/base/configuration/global-config';
import { CurrencyFormatPipe } from '../../../platform/base/figures/currency-format.pipe';
import { formatNumber } from '../../../platform/base/figures/number-format';
import { HIGHEST_SHOWN_ODD } from '../../../platform/ticket/bet-slip';
import { findRepeated } from '../../../platform/ticket/slip-checks';
import { TicketService } from '../../../platform/ticket/ticket.service';

/** The amounts of the open ticket: odds, bonus and possible win. */
@Component({
  selector: 'tq-ticket-sum',
  templateUrl: './ticket-sum.component.html',
  styleUrl: './ticket-sum.component.css',
  imports: [CurrencyFormatPipe, TranslatePipe],
})
export class TicketSumComponent {
  protected readonly slip = inject(TicketService).getTicket();

  /** The stake is bonus money or a gift, so the win is bonus money too. */
  readonly winsBonusMoney = input(false);

  private readonly isWinnable = computed(() => !findRepeated(this.slip.getMatchesAsArray()));
  /**
   * Without a stake, the slip calculates with the last one. The lines then stay in their
   * place, but show no amounts.
   */
  protected readonly hasAmounts = computed(() => Boolean(this.slip.payin) && this.isWinnable());

  protected get currency(): string | null {
    return GlobalConfig.ccyForDisplay;
  }

  protected hasBonus(): boolean {
    const { bonusPercent, bonusValue } = this.slip.outlook;
    return bonusPercent > 0 && bonusValue > 0;
  }

  protected formatOdd(odd: number): string {
    if (!this.isWinnable()) return '–';
    const format = (figure: number) => formatNumber(figure, 2, '', '.');
    return odd > HIGHEST_SHOWN_ODD ? `>${format(HIGHEST_SHOWN_ODD)}` : format(odd);
  }
}
