import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject, input, ViewEncapsulation } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { LiveMatchHeader, LiveResults } from '../../../../platform/live/live-records';
import { LiveOfferService } from '../../../../platform/live/live-offer.service';
import { sportOf } from '../../../../platform/live/sports';
import { LivePhaseComponent } from '../../../../shared/live-phase/live-phase.component';
import { NamedPlaceComponent } from '../../../../shared/named-place.component';
import { BoardColumn, boardColumns } from './board-columns';

/** A phone has room for about this many letters beside the figures. A longer name takes two lines. */
const ONE_LINE = 18;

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
  imports: [LivePhaseComponent, NamedPlaceComponent, NgTemplateOutlet, TranslatePipe],
})
export class LiveResultsSpecialComponent {
  private readonly liveOfferService = inject(LiveOfferService);

  readonly liveMatch = input.required<LiveMatchHeader>();
  readonly liveResults = input<LiveResults>();

  protected readonly ONE_LINE = ONE_LINE;
  protected readonly kind = computed(() => sportOf(this.liveMatch().sport).board?.[0] ?? 'default');
  protected readonly columns = computed(() => {
    const results = this.liveResults();
    return results ? boardColumns(this.liveMatch().sport, results) : [];
  });
  /** Both names have the same size, which depends on the longer one. */
  protected readonly longestName = computed(() => {
    const { home, away } = this.liveMatch();
    return Math.max(home.length, away.length);
  });

  /** A translation key, or a text that needs no translation. */
  protected getName({ name, phase }: BoardColumn): string {
    const { sport } = this.liveMatch();
    return name ?? this.liveOfferService.getMinuteOrKickOffTime(phase, undefined, 0, sport);
  }
}
