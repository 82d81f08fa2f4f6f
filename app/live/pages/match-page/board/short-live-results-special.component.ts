import { Component, computed, input, ViewEncapsulation } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { geZero } from '../../../../platform/base/figures/ge-zero';
import { isFirstHalfRunning } from '../../../../platform/live/first-half';
import type { LiveMatchHeader, LiveResults } from '../../../../platform/live/live-records';
import { sportOf } from '../../../../platform/live/sports';
import { LivePhaseComponent } from '../../../../shared/live-phase/live-phase.component';
import { scoreNames } from '../../../../shared/live-phase/score-names';

/** The short score that replaces the scoreboard while the player scrolls the markets on a phone. */
@Component({
  selector: 'tq-short-live-results-special',
  templateUrl: './short-live-results-special.component.html',
  styleUrls: [
    '../../../../shared/odds/board.css',
    '../../phase/phase.css',
    './live-results-special.component.css',
    './short-live-results-special.component.css',
  ],
  encapsulation: ViewEncapsulation.None,
  host: { class: 'board live-board' },
  imports: [LivePhaseComponent, TranslatePipe],
})
export class ShortLiveResultsSpecialComponent {
  readonly liveMatch = input.required<LiveMatchHeader>();
  readonly liveResults = input<LiveResults>();

  protected readonly sides = computed(() => {
    const { home, away, sport } = this.liveMatch();
    const { homeStat = {}, awayStat = {} } = this.liveResults() ?? {};
    const hasCards = sportOf(sport).cards !== undefined;
    return [
      { name: home, stat: homeStat },
      { name: away, stat: awayStat },
    ].map(({ name, stat }) => ({
      name,
      redCards: hasCards && geZero(stat['FULLTIME_RC']),
      yellowCards: hasCards && geZero(stat['FULLTIME_YC']),
    }));
  });
  protected readonly scores = computed(() => {
    const { homeStat = {}, awayStat = {}, phase } = this.liveResults() ?? {};
    const score = (key: string, kind = '') => {
      const isToCome = key === 'FIRST_HALF' && isFirstHalfRunning(phase);
      const [home, away] = [homeStat, awayStat].map((stat) => (isToCome ? '' : geZero(stat[key])));
      return { kind, name: scoreNames[key], home, away };
    };
    return [score('CURRENT_SCORE', 'current'), score('FIRST_HALF')];
  });
  protected readonly scoreNames = scoreNames;
}
