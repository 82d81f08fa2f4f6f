import { Component } from '@angular/core';
import { HalfAndFull } from './half-and-full';
import { ResultScoreComponent } from './result-score.component';

/** The score in sports without a scoreboard of their own. */
@Component({
  selector: 'tq-results-match-top-default',
  templateUrl: './half-and-full.html',
  host: { class: 'result-scores' },
  imports: [ResultScoreComponent],
})
export class ResultsMatchTopDefaultComponent extends HalfAndFull {}
