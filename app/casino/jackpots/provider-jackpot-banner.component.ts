import { Component, computed, HOST_TAG_NAME, inject, input } from '@angular/core';
import { formatNumber } from '../../platform/base/figures/number-format';
import { gameProviders } from '../../platform/casino/game-providers';
import { egtAmounts } from './egt-amounts';
import { faziJackpots } from './fazi-jackpots';

/** The jackpot of a maker of games as a slide among the banners. */
@Component({
  selector: 'tq-egt-jackpot, tq-fazi-jackpot',
  template: `
    <h2>{{ jackpot.title }}</h2>
    <div class="levels">
      @for (row of rows(); track row.name) {
        <div [class]="row.style">
          <span class="level">{{ row.name }}</span>
          <span class="amount"
            >{{ row.units }}<span class="small-digit">{{ row.hundredths }}</span></span
          >
        </div>
      }
    </div>
  `,
  styleUrl: './provider-jackpot-banner.component.css',
  host: { '[class]': 'names()' },
})
export class ProviderJackpotBannerComponent {
  readonly origin = input<'LANDING' | ''>('');

  private readonly provider = inject(HOST_TAG_NAME) === 'tq-egt-jackpot' ? 'EGT' : 'FAZI';
  protected readonly jackpot = gameProviders[this.provider].jackpot;
  private readonly egt = egtAmounts();
  private readonly fazi = faziJackpots();
  protected readonly names = computed(() => {
    const names = `jackpot-banner--img ${this.provider}-background`;
    return this.provider === 'EGT' ? `${names} ${this.origin()}-background` : names;
  });
  protected readonly rows = computed(() =>
    this.jackpot.system === 'egt'
      ? this.egt().map(({ level, text }) => ({
          name: level,
          style: '',
          units: text.slice(0, -2),
          hundredths: text.slice(-2),
        }))
      : (this.fazi() ?? []).map(({ JackpotType, JackpotValue }) => ({
          name: JackpotType,
          style: `jackpot-item jackpot-item--${JackpotType}`,
          units: formatNumber(JackpotValue),
          hundredths: '',
        })),
  );
}
