import { Component, computed, inject, input } from '@angular/core';
import type { ResultMatch } from '../../../platform/results/result-match';
import { RunningScoresService } from '../../state/running-scores.service';
import { LiveResultsMatchDeskComponent } from './live-results-match-desk.component';
import { ResultsMatchDeskComponent } from './results-match-desk.component';

/** The row of a match in any list of results. When the match begins, it turns into a live row by itself. */
@Component({
  selector: 'tq-result-row',
  template: `
    @if (isFollowed()) {
      <tq-live-results-match-desk [match]="match()" />
    } @else {
      <tq-results-match-desk [match]="match()" />
    }
  `,
  imports: [LiveResultsMatchDeskComponent, ResultsMatchDeskComponent],
})
export class ResultRowComponent {
  private readonly runningScoresService = inject(RunningScoresService);

  readonly match = input.required<ResultMatch>();

  protected readonly isFollowed = computed(() =>
    this.runningScoresService.isFollowed(this.match()),
  );
}
