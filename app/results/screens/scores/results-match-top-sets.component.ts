import { Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { periodKeys } from '../../../platform/live/period-keys';
import type { ResultMatch } from '../../../platform/results/result-match';
import { toGameFigure } from '../../../shared/live-phase/score-figures';
import { scoreNames } from '../../../shared/live-phase/score-names';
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
      @let serving = server === 'HOME' ? match()?.home : match()?.away;
      <span
        class="serve"
        role="img"
        [attr.aria-label]="('live.serves' | translate) + ' ' + serving"
        [attr.aria-hidden]="!server"
      >
        <i [class.live-serve]="server === 'HOME'"></i>
        <i [class.live-serve]="server === 'AWAY'"></i>
      </span>
      <tq-result-score
        class="results-list-current result-match--mark-ht"
        showZero
        [name]="scoreNames['CURRENT_SCORE'] | translate"
        [homeValue]="home['CURRENT_SCORE']"
        [awayValue]="away['CURRENT_SCORE']"
      />
      <tq-result-score
        showZero
        [name]="scoreNames['GAME_SCORE'] | translate"
        [homeValue]="toGameFigure(home['GAME_SCORE'])"
        [awayValue]="toGameFigure(away['GAME_SCORE'])"
      />
      <tq-result-score
        class="live-results-list--current"
        showZero
        [name]="scoreNames[periodKey()] | translate"
        [homeValue]="home[periodKey()]"
        [awayValue]="away[periodKey()]"
      />
    } @else {
      <tq-result-score
        class="results-list-current"
        showZero
        showUnknown
        [name]="scoreNames['CURRENT_SCORE'] | translate"
        [homeValue]="home['FULLTIME']"
        [awayValue]="away['FULLTIME']"
      />
    }
  `,
  host: { class: 'result-scores' },
  imports: [ResultScoreComponent, TranslatePipe],
})
export class ResultsMatchTopSetsComponent {
  readonly results = input.required<ShownResult>();
  readonly sport = input.required<string>();
  readonly isLive = input.required<boolean>();
  /** For screen readers, which hear who serves. */
  readonly match = input<Pick<ResultMatch, 'home' | 'away'>>();

  protected readonly scoreNames = scoreNames;
  protected readonly toGameFigure = toGameFigure;
  /** Statistic key of the current set or, in snooker, of the current frame; "" in a pause of snooker. */
  protected readonly periodKey = computed(() => {
    if (this.sport() !== 'SN') return 'CURRENT_PERIOD_SCORE';
    const [, frame] = /^FRAME(\d+)$/.exec(this.results().phase ?? '') ?? [];
    return periodKeys[Number(frame) - 1] ?? '';
  });
}
