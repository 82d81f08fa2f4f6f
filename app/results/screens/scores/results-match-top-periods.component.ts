import { Component } from '@angular/core';
import { HalfAndFull } from './half-and-full';
import { ResultScoreComponent } from './result-score.component';

/** The score in sports with quarters, thirds or innings. Only basketball has one of the first half. */
@Component({
  selector: 'tq-results-match-top-periods',
  templateUrl: './half-and-full.html',
  host: { class: 'result-scores' },
  imports: [ResultScoreComponent],
})
export class ResultsMatchTopPeriodsComponent extends HalfAndFull {
  protected override readonly tellsUnknown = false;

  protected override hasFirstHalf(): boolean {
    return super.hasFirstHalf() && !this.isLive();
  }
}
