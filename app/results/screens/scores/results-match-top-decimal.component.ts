import { Component, input } from '@angular/core';
import type { LiveStatistics } from '../../../platform/live/live-records';
import { ResultScoreComponent } from './result-score.component';
import type { ShownResult } from './shown-result';

/** The result in sports that measure in thousandths, such as 12.007 seconds. */
@Component({
  selector: 'tq-results-match-top-decimal',
  template: `
    <tq-result-score
      class="results-list-current"
      showZero
      showUnknown
      [homeValue]="toDecimal(results().homeStat)"
      [awayValue]="toDecimal(results().awayStat)"
    />
  `,
  host: { class: 'result-scores' },
  imports: [ResultScoreComponent],
})
export class ResultsMatchTopDecimalComponent {
  readonly results = input.required<ShownResult>();

  protected toDecimal({ FULLTIME: whole, DEC_FT: thousandths = 0 }: LiveStatistics): string {
    if (!whole) return '';
    const decimals = String(Math.max(0, thousandths)).padStart(3, '0').slice(-3);
    return String(Number(`${whole}.${decimals}`));
  }
}
