import { Component, computed, input, ViewEncapsulation } from '@angular/core';
import type { LiveMatchHeader, LiveResults } from '../../../../platform/live/live-records';
import { LivePhaseComponent } from '../../../../shared/live-phase/live-phase.component';
import { toFigure } from '../../../../shared/live-phase/score-figures';

const sportsWithCards = ['S', 'ES', 'VS'];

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
  imports: [LivePhaseComponent],
})
export class ShortLiveResultsSpecialComponent {
  readonly liveMatch = input.required<LiveMatchHeader>();
  readonly liveResults = input<LiveResults>();

  protected readonly sides = computed(() => {
    const { home, away, sport } = this.liveMatch();
    const { homeStat = {}, awayStat = {} } = this.liveResults() ?? {};
    const hasCards = sportsWithCards.includes(sport);
    return [
      { name: home, stat: homeStat },
      { name: away, stat: awayStat },
    ].map(({ name, stat }) => ({
      name,
      redCards: hasCards && toFigure(stat['FULLTIME_RC']),
      yellowCards: hasCards && toFigure(stat['FULLTIME_YC']),
      score: toFigure(stat['CURRENT_SCORE']),
      firstHalf: toFigure(stat['FIRST_HALF']),
    }));
  });
}
