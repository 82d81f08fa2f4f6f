import { Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ViewTypeService } from '../../../platform/base/view-type.service';
import type { ResultMatch } from '../../../platform/results/result-match';
import { firstRows } from '../../../shared/scrolling/first-rows';
import { MoreRowsComponent } from '../../../shared/scrolling/more-rows.component';
import { ResultsHelperService, ResultsSort } from '../../state/results-helper.service';
import { RunningScoresService } from '../../state/running-scores.service';
import { ResultRowComponent } from '../rows/result-row.component';
import { ResultsHeaderComponent } from '../rows/results-header.component';
import { ResultsInfoComponent } from './results-info.component';
import { ROWS_PER_STEP } from './rows-per-step';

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
    <tq-results-info />
    <tq-more-rows [(shown)]="loadStep" [all]="listed().length" [step]="ROWS_PER_STEP" />
  `,
  styles: ':host { display: block; }',
  imports: [MoreRowsComponent, ResultRowComponent, ResultsHeaderComponent, ResultsInfoComponent],
})
export class ResultsByTimeComponent {
  private readonly runningScoresService = inject(RunningScoresService);
  protected readonly viewTypeService = inject(ViewTypeService);

  readonly matches = input.required<ResultMatch[]>();

  protected readonly ROWS_PER_STEP = ROWS_PER_STEP;
  protected readonly loadStep = firstRows(ROWS_PER_STEP);
  private readonly listFilter = toSignal(inject(ResultsHelperService).getResultsSortAsObservable());
  /** The list of live matches can contain some that the feed does not follow. */
  protected readonly listed = computed(() =>
    this.listFilter() === ResultsSort.LIVE
      ? this.matches().filter((match) => this.runningScoresService.isFollowed(match))
      : this.matches(),
  );
  protected readonly shown = computed(() => this.listed().slice(0, this.loadStep()));
}
