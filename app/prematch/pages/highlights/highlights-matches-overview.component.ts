import { NgTemplateOutlet } from '@angular/common';
import { booleanAttribute, Component, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { AppNavigationRoutes } from '../../../shared/routes/app-navigation-routes';
import { MatchTopComponent } from '../match-row/match-top.component';
import { BackRowComponent } from '../offer-page/back-row.component';
import { PhoneSectionComponent } from '../phone-tree/phone-section.component';
import { AllTimesNoteComponent } from './all-times-note.component';
import { HighlightRowsComponent } from './highlight-rows.component';
import { HighlightSportsComponent } from './highlight-sports.component';
import { HighlightsBetPickGroupMobComponent } from './highlights-bet-pick-group-mob.component';
import { HighlightsOverview } from './highlights-overview';

/** A list of highlights on the phone: a page of its own, or a section of the start page. */
@Component({
  selector: 'tq-highlights-matches-overview',
  templateUrl: './highlights-matches-overview.component.html',
  styleUrl: './highlights-matches-overview.component.css',
  imports: [
    AllTimesNoteComponent,
    BackRowComponent,
    HighlightRowsComponent,
    HighlightSportsComponent,
    HighlightsBetPickGroupMobComponent,
    MatchTopComponent,
    NgTemplateOutlet,
    PhoneSectionComponent,
    RouterLink,
    TranslatePipe,
  ],
})
export class HighlightsMatchesOverviewComponent extends HighlightsOverview {
  /** Shows a section that opens and closes, with the first matches and a link to the whole list. */
  readonly expandSection = input(false, { transform: booleanAttribute });

  protected getStartPage(): string {
    return `/${AppNavigationRoutes.OFFER}`;
  }
}
