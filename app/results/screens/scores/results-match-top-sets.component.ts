import { Component, computed, input } from '@angular/core';
import { periodKeys } from '../../../platform/live/period-keys';
import { toGameFigure } from '../../../shared/live-phase/score-figures';
import { ResultScoreComponent } from './result-score.component';
import type { ShownResult } from './shown-result';

/** The score in sports with sets or frames: while the match is running, also that of the current one. */
@Component({
  selector: 'tq-results-match-top-sets',
  template: `
    @let home = results().homeStat;
    @let away = results().awayStat;
    @if (isLive()) {
      @let server = results().servingPlayer;
      <span class="serve">
        <i [class.live-serve]="server === 'HOME'"></i>
        <i [class.live-serve]="server === 'AWAY'"></i>
      </span>
      <tq-result-score
        class="results-list-current result-match--mark-ht"
        showZero
        [homeValue]="home['CURRENT_SCORE']"
        [awayValue]="away['CURRENT_SCORE']"
      />
      <tq-result-score
        showZero
        [homeValue]="toGameFigure(home['GAME_SCORE'])"
        [awayValue]="toGameFigure(away['GAME_SCORE'])"
      />
      <tq-result-score
        class="live-results-list--current"
        showZero
        [homeValue]="home[periodKey()]"
        [awayValue]="away[periodKey()]"
      />
    } @else {
      <tq-result-score
        class="results-list-current"
        showZero
        showUnknown
        [homeValue]="home['FULLTIME']"
        [awayValue]="away['FULLTIME']"
      />
    }
  `,
  host: { class: 'result-scores' },
  imports: [ResultScoreComponent],
})
export class ResultsMatchTopSetsComponent {
  readonly results = input.required<ShownResult>();
  readonly sport = input.required<string>();
  readonly isLive = input.required<boolean>();

  protected readonly toGameFigure = toGameFigure;
  /** Statistic key of the current set or, in snooker, of the current frame; "" in a pause of snooker. */
  protected readonly periodKey = computed(() => {
    if (this.sport() !== 'SN') return 'CURRENT_PERIOD_SCORE';
    const [, frame] = /^FRAME(\d+)$/.exec(this.results().phase ?? '') ?? [];
    return periodKeys[Number(frame) - 1] ?? '';
  });
}
