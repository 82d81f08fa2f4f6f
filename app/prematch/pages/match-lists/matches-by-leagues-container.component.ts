import { Component, computed, inject, input } from '@angular/core';
import type { PrematchMatch } from '../../../platform/offer/offer-records';
import { firstRows } from '../../../shared/scrolling/first-rows';
import { MoreRowsComponent } from '../../../shared/scrolling/more-rows.component';
import { OfferChoiceService } from '../../state/offer-choice.service';
import { MatchTopDeskComponent } from '../match-row/match-top-desk.component';
import { LeagueLineComponent } from './league-line.component';
import { ListHeadComponent } from './list-head.component';
import { beginsDay, beginsLeague, ROWS_PER_STEP, rowKey } from './list-order';

/** The matches on display, league by league. */
@Component({
  selector: 'tq-matches-by-leagues-container',
  template: `
    <tq-list-head [sport]="matchesByLeague()[0].sport" />
    @for (match of shown(); track rowKey(match)) {
      @let former = shown()[$index - 1];
      @if (beginsLeague(match, former)) {
        <tq-league-line
          [match]="match"
          [showLeague]="true"
          (removed)="offerChoiceService.removeLeague(match.leagueId)"
        />
      } @else if (beginsDay(match, former)) {
        <tq-league-line class="next-day" [match]="match" />
      }
      <tq-match-top-desk [esMatch]="match" />
    }
    <tq-more-rows [(shown)]="loadStep" [all]="matchesByLeague().length" [step]="ROWS_PER_STEP" />
  `,
  imports: [LeagueLineComponent, ListHeadComponent, MatchTopDeskComponent, MoreRowsComponent],
})
export class MatchesByLeaguesContainerComponent {
  protected readonly offerChoiceService = inject(OfferChoiceService);

  /** Sorted matches, at least one. */
  readonly matchesByLeague = input.required<PrematchMatch[]>();

  protected readonly loadStep = firstRows(ROWS_PER_STEP);
  protected readonly shown = computed(() => this.matchesByLeague().slice(0, this.loadStep()));

  protected readonly ROWS_PER_STEP = ROWS_PER_STEP;
  protected readonly beginsDay = beginsDay;
  protected readonly beginsLeague = beginsLeague;
  protected readonly rowKey = rowKey;
}
