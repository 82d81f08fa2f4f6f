import { Component, computed, input } from '@angular/core';
import type { PrematchMatch } from '../../../platform/offer/offer-records';
import { firstRows } from '../../../shared/scrolling/first-rows';
import { MoreRowsComponent } from '../../../shared/scrolling/more-rows.component';
import { MatchTopDeskComponent } from '../match-row/match-top-desk.component';
import { LeagueLineComponent } from './league-line.component';
import { ListHeadComponent } from './list-head.component';
import { beginsDay, ROWS_PER_STEP, rowKey } from './list-order';

/** The matches on display by kick-off, day by day. */
@Component({
  selector: 'tq-matches-by-time-container',
  template: `
    <tq-list-head [sport]="matchesByTime()[0].sport" />
    @for (match of shown(); track rowKey(match)) {
      @if (beginsDay(match, shown()[$index - 1])) {
        <tq-league-line [match]="match" />
      }
      <tq-match-top-desk [esMatch]="match" [showLeagueName]="true" />
    }
    <tq-more-rows [(shown)]="loadStep" [all]="matchesByTime().length" [step]="ROWS_PER_STEP" />
  `,
  imports: [LeagueLineComponent, ListHeadComponent, MatchTopDeskComponent, MoreRowsComponent],
})
export class MatchesByTimeContainerComponent {
  /** Sorted matches, at least one. */
  readonly matchesByTime = input.required<PrematchMatch[]>();

  protected readonly loadStep = firstRows(ROWS_PER_STEP);
  protected readonly shown = computed(() => this.matchesByTime().slice(0, this.loadStep()));

  protected readonly ROWS_PER_STEP = ROWS_PER_STEP;
  protected readonly beginsDay = beginsDay;
  protected readonly rowKey = rowKey;
}
