import { Component, computed, inject, input, ViewEncapsulation } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { toClockTime } from '../../../platform/base/figures/local-time';
import { ViewTypeService } from '../../../platform/base/page/view-type.service';
import { ResultMatch, resultStatus } from '../../../platform/results/result-match';
import { fillIn } from '../scores/shown-result';
import { toKickOff } from './kick-off';
import { mishapTexts } from './mishap-texts';
import { ResultRowStartComponent } from './result-row-start.component';
import { ResultTeamsComponent } from './result-teams.component';

/** A match that is over, or has not begun, in the lists of phone and desktop. */
@Component({
  selector: 'tq-results-match-desk',
  template: `
    @let isPhone = viewTypeService.isViewTypeMobile();
    <tq-result-row-start [match]="match()" starId="results-match--toggle-fav">
      @if (!isFinished()) {
        <time class="result-match-uppcoming">{{ kickOff() }}</time>
      } @else if (isPhone) {
        <span class="result-match-finished">{{ 'match_live_status.END' | translate }}</span>
      } @else {
        <time class="result-match-finished">{{ clockTime() }}</time>
      }
    </tq-result-row-start>
    <tq-result-teams id="results-match" [match]="match()" [results]="results()" />
    @if (!isPhone && status(); as status) {
      <span class="result-status">{{ status | translate }}</span>
    }
  `,
  styleUrl: './result-rows.css',
  // Lists hold many rows, so their elements go without the attributes that Angular
  // adds for scoped styles.
  encapsulation: ViewEncapsulation.None,
  host: {
    class: 'result-row results-grid',
    '[class.result-row--phone]': 'viewTypeService.isViewTypeMobile()',
  },
  imports: [ResultRowStartComponent, ResultTeamsComponent, TranslatePipe],
})
export class ResultsMatchDeskComponent {
  protected readonly viewTypeService = inject(ViewTypeService);

  readonly match = input.required<ResultMatch>();

  protected readonly results = computed(() => fillIn(this.match().matchResult ?? {}, {}));
  protected readonly isFinished = computed(() => this.match().status === resultStatus.finished);
  protected readonly kickOff = computed(() => toKickOff(this.match().kickOffTime));
  protected readonly clockTime = computed(() => toClockTime(this.match().kickOffTime));
  protected readonly status = computed(() =>
    this.isFinished() ? 'match.status.END' : mishapTexts[this.match().status],
  );
}
