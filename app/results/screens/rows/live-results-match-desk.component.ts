import { Component, computed, inject, input, ViewEncapsulation } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { scan, startWith, switchMap } from 'rxjs';
import { ViewTypeService } from '../../../platform/base/page/view-type.service';
import { EsResultEventsService } from '../../../platform/results/es-result-events.service';
import type { ResultMatch } from '../../../platform/results/result-match';
import { takeOverClick } from '../../../shared/links/take-over-click';
import { OfferNavService } from '../../../shared/offer/offer-nav.service';
import { RunningScoresService } from '../../state/running-scores.service';
import { endResult, fillIn } from '../scores/shown-result';
import { LivePhaseResultsComponent } from './live-phase-results.component';
import { ResultRowStartComponent } from './result-row-start.component';
import { ResultTeamsComponent } from './result-teams.component';

/**
 * A running match in the lists of phone and desktop. When the match ends, the row stays and
 * shows the final score.
 */
@Component({
  selector: 'tq-live-results-match-desk',
  template: `
    @let match = this.match();
    <tq-result-row-start [match]="match" starId="live-results-match--toggle-fav">
      <tq-live-phase-results
        [matchCode]="match.matchCode"
        [sport]="match.sport"
        [kickOffTime]="match.kickOffTime"
      />
    </tq-result-row-start>
    <a id="live-results-match" [attr.href]="matchPage()" (click)="openMatch($event)">
      <tq-result-teams [match]="match" [results]="results()" [isLive]="isRunning()" />
    </a>
    @if (!viewTypeService.isViewTypeMobile() && isInProgress()) {
      <span class="result-status">{{ 'live.status.MATCH_IN_PROGRESS' | translate }}</span>
    }
  `,
  styleUrl: './result-rows.css',
  // Lists hold many rows, so their elements go without the attributes that Angular
  // adds for scoped styles.
  encapsulation: ViewEncapsulation.None,
  host: {
    class: 'result-row results-grid',
    '[class.result-row--phone]': 'viewTypeService.isViewTypeMobile()',
    '[class.live]': 'isRunning()',
  },
  imports: [
    LivePhaseResultsComponent,
    ResultRowStartComponent,
    ResultTeamsComponent,
    TranslatePipe,
  ],
})
export class LiveResultsMatchDeskComponent {
  private readonly esResultEventsService = inject(EsResultEventsService);
  private readonly offerNavService = inject(OfferNavService);
  private readonly runningScoresService = inject(RunningScoresService);
  protected readonly viewTypeService = inject(ViewTypeService);

  readonly match = input.required<ResultMatch>();

  private readonly id = computed(() => this.match().id);
  /** What the operator tells beside the live feed, whose records are read-only. */
  private readonly updates = toSignal(
    toObservable(this.id).pipe(
      switchMap((id) =>
        this.esResultEventsService.getResultUpdate(id).pipe(
          scan((former, update) => fillIn(update, former)),
          startWith(undefined),
        ),
      ),
    ),
  );
  protected readonly isRunning = computed(() => this.runningScoresService.isRunning(this.match()));
  private readonly score = computed(() => this.runningScoresService.getScore(this.match()));
  protected readonly results = computed(() => {
    const results = fillIn({ ...this.score() }, this.updates() ?? {});
    return this.isRunning() ? results : endResult(results);
  });
  protected readonly isInProgress = computed(
    () => this.isRunning() && this.results().phase !== 'NOT_STARTED',
  );
  /** The live section has no page for a match that is over. */
  protected readonly matchPage = computed(() =>
    this.isRunning() ? this.offerNavService.getLiveSpecialRoute(this.match()) : null,
  );

  protected openMatch(event: MouseEvent): void {
    if (!this.isRunning() || !takeOverClick(event)) return;
    const { sport, home, away, matchCode } = this.match();
    this.offerNavService.openLiveSpecial(sport, home, away, matchCode);
  }
}
