/*
 * Draws the matches it is given as one flat list, without headings for leagues. The input is first
 * narrowed to the listed matches and then cut to the number of rows in ListPlaceService. The
 * element at the end of the list writes to that same number, so growing the list there changes
 * what is cut here.
 */
import { Component, computed, inject, input } from '@angular/core';
import { ViewTypeService } from '../../../platform/base/page/view-type.service';
import type { ResultMatch } from '../../../platform/results/result-match';
import { MoreRowsComponent } from '../../../shared/scrolling/more-rows.component';
import { ResultsHelperService } from '../../state/results-helper.service';
import { RunningScoresService } from '../../state/running-scores.service';
import { ResultRowComponent } from '../rows/result-row.component';
import { ResultsHeaderComponent } from '../rows/results-header.component';
import { ListPlaceService } from './list-place.service';
import { ResultsInfoComponent } from './results-info.component';

/** The results of a sport by kick-off. */
@Component({
  selector: 'tq-results-by-time',
  template: `
    @if (viewTypeService.isViewTypeDesktop()) {
      <tq-results-header />
    }
    @for (match of shown(); track match.id) {
      <tq-result-row [match]="match" />
    }
    <!-- The first rows come a few at a time, and would move it down. -->
    @if (place.rows() >= place.step()) {
      <tq-results-info />
    }
    <tq-more-rows [(shown)]="place.rows" [all]="listed().length" [step]="place.step()" />
  `,
  styles: ':host { display: block; }',
  imports: [MoreRowsComponent, ResultRowComponent, ResultsHeaderComponent, ResultsInfoComponent],
})
export class ResultsByTimeComponent {
  private readonly resultsHelperService = inject(ResultsHelperService);
  private readonly runningScoresService = inject(RunningScoresService);
  /**
   * The number of rows belongs to this service and not to the component, so it outlives a change
   * between the lists.
   */
  protected readonly place = inject(ListPlaceService);
  protected readonly viewTypeService = inject(ViewTypeService);

  readonly matches = input.required<ResultMatch[]>();

  /** The list of live matches can contain some that the feed does not follow. */
  protected readonly listed = computed(() =>
    this.resultsHelperService.isLive()
      ? this.matches().filter((match) => this.runningScoresService.isFollowed(match))
      : this.matches(),
  );
  /**
   * Cut after the filter, so that the limit counts rows that are really drawn: with 120 matches,
   * 80 of them followed, and a limit of 50, this gives 50 rows and the end of the list still knows
   * of 80.
   */
  protected readonly shown = computed(() => this.listed().slice(0, this.place.rows()));
}
