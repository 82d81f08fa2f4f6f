import { booleanAttribute, Component, input, ViewEncapsulation } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { MatchTopDeskComponent } from '../match-row/match-top-desk.component';
import { AllTimesNoteComponent } from './all-times-note.component';
import { HighlightRowsComponent } from './highlight-rows.component';
import { HighlightSportsComponent } from './highlight-sports.component';
import { HighlightsBetPickGroupDeskComponent } from './highlights-bet-pick-group-desk.component';
import { HighlightsOverview } from './highlights-overview';

/** A list of highlights on the desktop, one sport at a time. */
@Component({
  selector: 'tq-highlights-matches-overview-desk',
  templateUrl: './highlights-matches-overview-desk.component.html',
  styleUrls: [
    '../../../shared/odds/offer-grid.css',
    '../../../shared/odds/match-lists.css',
    './highlights-matches-overview-desk.component.css',
  ],
  // The styles must also reach the header of the columns, which is a component of its own.
  encapsulation: ViewEncapsulation.None,
  imports: [
    AllTimesNoteComponent,
    HighlightRowsComponent,
    HighlightSportsComponent,
    HighlightsBetPickGroupDeskComponent,
    MatchTopDeskComponent,
    RouterLink,
    TranslatePipe,
  ],
})
export class HighlightsMatchesOverviewDeskComponent extends HighlightsOverview {
  /**
   * On the start page, with several lists, each shows only its first matches, and
   * nothing when it has none.
   */
  readonly isPreview = input(false, { transform: booleanAttribute });

  /** The last part of an element id. */
  protected toId(title: string): string {
    return title.toLowerCase().replace(/\s+/g, '-');
  }
}
