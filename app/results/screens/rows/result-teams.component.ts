import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ViewTypeService } from '../../../platform/base/page/view-type.service';
import { ResultMatch, resultStatus } from '../../../platform/results/result-match';
import { ResultsMatchTopDecimalComponent } from '../scores/results-match-top-decimal.component';
import { ResultsMatchTopDefaultComponent } from '../scores/results-match-top-default.component';
import { ResultsMatchTopHalvesComponent } from '../scores/results-match-top-halves.component';
import { ResultsMatchTopPeriodsComponent } from '../scores/results-match-top-periods.component';
import { ResultsMatchTopSetsComponent } from '../scores/results-match-top-sets.component';
import { getScoreboard } from '../scores/scoreboard-of-sport';
import type { ShownResult } from '../scores/shown-result';
import { mishapTexts } from './mishap-texts';

/** The teams of a result row and their score, or why there is none. */
@Component({
  selector: 'tq-result-teams',
  template: `
    <span class="teams">
      <span>{{ match().home }}</span>
      <span>{{ match().away }}</span>
    </span>
    @if (mishap(); as text) {
      <!-- On the desktop it stands in the column of the status. -->
      @if (viewTypeService.isViewTypeMobile()) {
        <span class="result-status">{{ text | translate }}</span>
      }
    } @else if (hasScore()) {
      @let sport = match().sport;
      @let board = scoreboard();
      @switch (board) {
        @case ('sets') {
          <tq-results-match-top-sets
            [results]="results()"
            [sport]="sport"
            [isLive]="isLive()"
            [match]="match()"
          />
        }
        @case ('halves') {
          <tq-results-match-top-halves [results]="results()" [sport]="sport" [isLive]="isLive()" />
        }
        @case ('periods') {
          <tq-results-match-top-periods [results]="results()" [sport]="sport" [isLive]="isLive()" />
        }
        @case ('decimal') {
          <tq-results-match-top-decimal [results]="results()" />
        }
        @case ('default') {
          <tq-results-match-top-default [results]="results()" [sport]="sport" [isLive]="isLive()" />
        }
        @default never;
      }
    }
  `,
  imports: [
    ResultsMatchTopDecimalComponent,
    ResultsMatchTopDefaultComponent,
    ResultsMatchTopHalvesComponent,
    ResultsMatchTopPeriodsComponent,
    ResultsMatchTopSetsComponent,
    TranslatePipe,
  ],
})
export class ResultTeamsComponent {
  protected readonly viewTypeService = inject(ViewTypeService);

  readonly match = input.required<ResultMatch>();
  readonly results = input.required<ShownResult>();
  readonly isLive = input(false);

  protected readonly scoreboard = computed(() => getScoreboard(this.match().sport));
  protected readonly mishap = computed(() => mishapTexts[this.match().status]);
  protected readonly hasScore = computed(() => {
    const { status, resultsType } = this.match();
    if (status === resultStatus.notStarted) return resultsType !== 'OFFICIAL';
    return status === resultStatus.finished || status === resultStatus.live;
  });
}
