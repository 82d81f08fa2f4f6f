import { Component, computed, inject, input, ViewEncapsulation } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { getMatchName } from '../../../platform/offer/display-text';
import type { LiveMatchHeader } from '../../../platform/live/live-records';
import { sportOf } from '../../../platform/live/sports';
import { scoreNames } from '../../../shared/live-phase/score-names';
import { hasOfferFavorites } from '../../../shared/offer/has-offer-favorites';
import { LiveSpecialService, LiveViewType } from '../../state/live-special.service';
import { LivePhaseTopComponent } from '../phase/live-phase-top.component';
import { LiveResultsTopComponent } from '../phase/live-results-top.component';
import { LiveOddRowComponent } from './live-odd-row.component';
import { LiveRow } from './live-row';
import { LiveStarComponent } from './live-star.component';

const cards = [
  { kind: 'yellow-card', key: 'FULLTIME_YC' },
  { kind: 'red-card', key: 'FULLTIME_RC' },
];

/** A running match in the lists of the desktop. */
@Component({
  selector: 'tq-live-match-desk',
  templateUrl: './live-match-desk.component.html',
  styleUrls: [
    '../../../shared/odds/match-head.css',
    '../../../shared/odds/desk-row.css',
    '../phase/phase.css',
    '../live-grid.css',
    './live-row.css',
    './live-match-desk.component.css',
  ],
  // Lists hold many rows, so their elements go without the attributes that Angular
  // adds for scoped styles.
  encapsulation: ViewEncapsulation.None,
  host: {
    class: 'desk-row live-grid live-row',
    role: 'group',
    '[attr.aria-label]': 'getMatchName(liveMatch())',
    '[class.locked]': 'followed.isStopped()',
  },
  imports: [
    LiveOddRowComponent,
    LivePhaseTopComponent,
    LiveResultsTopComponent,
    LiveStarComponent,
    TranslatePipe,
  ],
})
export class LiveMatchDeskComponent {
  protected readonly liveSpecialService = inject(LiveSpecialService);
  protected readonly hasFavorites = hasOfferFavorites();

  readonly liveMatch = input.required<LiveMatchHeader>();

  protected readonly row = new LiveRow(this.liveMatch);
  protected readonly followed = this.row.followed;
  /** Both teams, each with the cards that it has. */
  protected readonly sides = computed(() => {
    const { home, away, sport } = this.liveMatch();
    const results = sportOf(sport).cards === 'everywhere' ? this.followed.results() : undefined;
    return [
      { name: home, stat: results?.homeStat },
      { name: away, stat: results?.awayStat },
    ].map(({ name, stat }) => ({
      name,
      cards: cards
        .map(({ kind, key }) => ({ kind, name: scoreNames[key], count: stat?.[key] ?? 0 }))
        .filter(({ count }) => count > 0),
    }));
  });

  protected readonly LiveViewType = LiveViewType;
  protected readonly getMatchName = getMatchName;

  protected openVideo(): void {
    this.openMedia(LiveViewType.STREAM);
  }

  protected openLmt(): void {
    this.openMedia(LiveViewType.LMT);
  }

  /** The page of the match then goes on with the same view. */
  private openMedia(view: LiveViewType): void {
    this.liveSpecialService.updateMatch(this.liveMatch().matchCode);
    this.liveSpecialService.showInLayout(this.liveMatch(), view);
  }
}
