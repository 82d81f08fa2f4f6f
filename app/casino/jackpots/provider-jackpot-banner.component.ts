import { Component, computed, input } from '@angular/core';
import { formatNumber } from '../../platform/base/figures/number-format';
import { gameProviders } from '../../platform/casino/game-providers';
import { egtAmounts } from './egt-amounts';
import { faziJackpots } from './fazi-jackpots';

/** The jackpot of a maker of games as a slide among the banners. */
@Component({
  selector: 'tq-provider-jackpot-banner',
  template: `
    <h2>{{ jackpot().title }}</h2>
    <div class="levels">
      @for (row of rows(); track row.name) {
        <div>
          <span class="level">{{ row.name }}</span>
          <span class="amount">{{ row.text }}</span>
        </div>
      }
    </div>
  `,
  styleUrl: './provider-jackpot-banner.component.css',
})
export class ProviderJackpotBannerComponent {
  readonly provider = input.required<'EGT' | 'FAZI'>();

  protected readonly jackpot = computed(() => gameProviders[this.provider()].jackpot);
  private readonly egt = egtAmounts();
  private readonly fazi = faziJackpots();
  protected readonly rows = computed(() =>
    this.jackpot().system === 'egt'
      ? this.egt().map(({ level, text }) => ({ name: level, text }))
      : (this.fazi() ?? []).map(({ JackpotType, JackpotValue }) => ({
          name: JackpotType,
          text: formatNumber(JackpotValue),
        })),
  );
}
