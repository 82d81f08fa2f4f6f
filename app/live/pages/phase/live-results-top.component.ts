import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { geZero } from '../../../platform/base/figures/ge-zero';
import { ViewTypeService } from '../../../platform/base/page/view-type.service';
import { LiveMessageProcessorService } from '../../../platform/live/live-message-processor.service';
import type { LiveMatchHeader } from '../../../platform/live/live-records';
import { PeriodNumberService } from '../../../platform/live/period-number.service';
import { sportOf } from '../../../platform/live/sports';
import { toGameFigure } from '../../../shared/live-phase/score-figures';
import { scoreNames } from '../../../shared/live-phase/score-names';
import { NamedPlaceComponent } from '../../../shared/named-place.component';

interface ScoreColumn {
  kind: 'current' | 'serve' | 'period';
  /** For screen readers. */
  name: string;
  home: number | string;
  away: number | string;
}

/** The score in a live row: home above away, and the current score in the first column. */
@Component({
  selector: 'tq-live-results-top',
  template: `
    @if (rules().hasSetsInRow) {
      <tq-live-results-top-sets>
        <ng-container [ngTemplateOutlet]="score" />
      </tq-live-results-top-sets>
    } @else {
      <tq-live-results-top-default>
        <ng-container [ngTemplateOutlet]="score" />
      </tq-live-results-top-default>
    }
    <ng-template #score>
      @for (column of columns(); track $index) {
        @let name = column.name | translate;
        @if (column.kind === 'serve') {
          <span
            class="serve"
            role="img"
            [attr.aria-label]="name + ' ' + (column.home ? liveMatch()?.home : liveMatch()?.away)"
            [attr.aria-hidden]="!column.home && !column.away"
          >
            <i [class.off]="!column.home"></i><i [class.off]="!column.away"></i>
          </span>
        } @else {
          <span
            role="img"
            [class]="column.kind"
            [class.basket]="rules().hasLongScores"
            [attr.aria-label]="name + ' ' + column.home + ':' + column.away"
            >{{ column.home }}<br />{{ column.away }}</span
          >
        }
      }
    </ng-template>
  `,
  host: { class: 'score-top' },
  imports: [NamedPlaceComponent, NgTemplateOutlet, TranslatePipe],
})
export class LiveResultsTopComponent {
  private readonly processor = inject(LiveMessageProcessorService);
  private readonly periodNumberService = inject(PeriodNumberService);
  private readonly viewTypeService = inject(ViewTypeService);

  readonly liveMatch = input<LiveMatchHeader>();
  readonly sport = input.required<string>();
  /** Shows the number of won sets only, without the score of each set. */
  readonly showShortVersion = input(false);

  private readonly results = computed(() =>
    this.processor.getLiveResults(this.liveMatch()?.matchCode ?? 0),
  );
  protected readonly rules = computed(() => sportOf(this.sport()));
  protected readonly columns = computed((): ScoreColumn[] => {
    if (!this.results()) return [];
    const current = this.column('current', 'CURRENT_SCORE');
    const isDesktop = this.viewTypeService.isViewTypeDesktop();
    if (!this.rules().hasSetsInRow) {
      const showsHalf = isDesktop && this.isFirstHalfOver();
      return showsHalf ? [current, this.column('period', 'FIRST_HALF')] : [current];
    }
    if (this.showShortVersion()) return [current];
    const { servingPlayer } = this.results()!;
    const serve: ScoreColumn = {
      kind: 'serve',
      name: 'live.serves',
      home: Number(servingPlayer === 'HOME'),
      away: Number(servingPlayer === 'AWAY'),
    };
    return [
      ...(isDesktop ? [current, serve] : [serve, current]),
      this.column('period', 'GAME_SCORE'),
      this.column('period', 'CURRENT_PERIOD_SCORE'),
    ];
  });

  private column(kind: ScoreColumn['kind'], key: string): ScoreColumn {
    const { homeStat, awayStat } = this.results()!;
    const figure = key === 'GAME_SCORE' ? toGameFigure : geZero;
    return {
      kind,
      name: scoreNames[key],
      home: figure(homeStat[key]),
      away: figure(awayStat[key]),
    };
  }

  private isFirstHalfOver(): boolean {
    const from = this.rules().halfInRowFrom ?? Infinity;
    return this.periodNumberService.getPeriodNumberByPhase(this.results()!.phase) >= from;
  }
}
