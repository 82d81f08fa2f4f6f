import { Component } from '@angular/core';
import { HalfAndFull } from './half-and-full';
import { ResultScoreComponent } from './result-score.component';

/** The score of football. Matches of e-football have none of the first half. */
@Component({
  selector: 'tq-results-match-top-halves',
  templateUrl: './half-and-full.html',
  host: { class: 'result-scores' },
  imports: [ResultScoreComponent],
})
export class ResultsMatchTopHalvesComponent extends HalfAndFull {}
