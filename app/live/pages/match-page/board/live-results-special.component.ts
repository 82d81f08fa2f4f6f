import { Component, computed, input, ViewEncapsulation } from '@angular/core';
import type { LiveMatchHeader, LiveResults } from '../../../../platform/live/live-records';
import { LivePhaseComponent } from '../../../../shared/live-phase/live-phase.component';
import { boardColumns } from './board-columns';

/**
 * A name with more characters needs two lines where the board is narrow: next to a few columns, and next
 * to the many of innings, maps or sets.
 */
const LONG_NAME = { few: 17, many: 13 };
const MANY_COLUMNS = 8;

/** The scoreboard of a running match, with the columns of its sport. */
@Component({
  selector: 'tq-live-results-special',
  templateUrl: './live-results-special.component.html',
  styleUrls: [
    '../../../../shared/odds/board.css',
    '../../phase/phase.css',
    './live-results-special.component.css',
  ],
  encapsulation: ViewEncapsulation.None,
  host: { class: 'board live-board' },
  imports: [LivePhaseComponent],
})
export class LiveResultsSpecialComponent {
  readonly liveMatch = input.required<LiveMatchHeader>();
  readonly liveResults = input<LiveResults>();

  protected readonly columns = computed(() => {
    const results = this.liveResults();
    return results ? boardColumns(this.liveMatch().sport, results) : [];
  });
  /** Both names have the same size, also when only one of them is long. */
  protected readonly hasLongName = computed(() => {
    const { home, away } = this.liveMatch();
    const longest = this.columns().length < MANY_COLUMNS ? LONG_NAME.few : LONG_NAME.many;
    return Math.max(home.length, away.length) > longest;
  });
}
