import { Component, computed, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { GlobalConfig } from '../../platform/base/configuration/global-config';
import { formatNumber } from '../../platform/base/figures/number-format';
import { jackpotWinners } from './jackpot-winners';
import { type WinnerSlide, WinnerSlidesComponent } from './winner-slides.component';

/** The newest winners of the operator's own jackpot, on the phone. */
@Component({
  selector: 'tq-winners-jackpot-inline',
  template: `
    @if (slides().length > 0) {
      <tq-winner-slides [winners]="slides()" />
    }
  `,
  imports: [WinnerSlidesComponent],
})
export class WinnersJackpotInlineComponent {
  private readonly translateService = inject(TranslateService);
  private readonly winners = jackpotWinners();

  protected readonly slides = computed(() =>
    (this.winners() ?? []).map(({ type, jackpot }): WinnerSlide => ({
      level: type,
      style: `casino-winners--inline--${type}`,
      sign: 'coin',
      name: jackpot.firstname || String(this.translateService.instant('jackpot.somebody')),
      date: jackpot.winningDate,
      amount: `${formatNumber(jackpot.nextValue, 0)} ${GlobalConfig.ccyForDisplay}`,
    })),
  );
}
