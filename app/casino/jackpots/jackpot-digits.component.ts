import { Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { formatNumber } from '../../platform/base/figures/number-format';

/** The amount of a jackpot, with its label if it has one. An amount of 0 is left out. */
@Component({
  selector: 'tq-jackpot-digits',
  template: `
    @if (typeTranslation(); as label) {
      <span class="label">{{ label | translate }}&nbsp;</span>
    }
    {{ text() }}
  `,
  styles: `
    :host {
      white-space: nowrap;
    }
    .label {
      text-transform: uppercase;
    }
  `,
  imports: [TranslatePipe],
})
export class JackpotDigitsComponent {
  readonly amount = input<number>();
  readonly typeTranslation = input<string>();

  protected readonly text = computed(() => (this.amount() ? formatNumber(this.amount()) : ''));
}
