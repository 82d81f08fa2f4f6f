import { Component, computed, inject, input, signal, ViewEncapsulation } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { TranslationsService } from '../../../platform/start-up/translations.service';
import { KioskHandlerService } from '../../../shared/kiosk/kiosk-handler.service';
import { NotLoadedComponent } from '../../../shared/not-loaded/not-loaded.component';
import { AppNavigationRoutes } from '../../../shared/routes/app-navigation-routes';
import { ArrowsComponent } from '../../../shared/scrolling/arrows.component';
import { HorizontalScrollDirective } from '../../../shared/scrolling/horizontal-scroll.directive';
import { MoreRowsComponent } from '../../../shared/scrolling/more-rows.component';
import { HighlightMatches } from '../../state/highlight-matches';
import { HighlightType } from '../../state/highlight-type';
import type { HighlightListType } from '../../state/prematch-highlights.service';
import { MatchTopDeskComponent } from '../match-row/match-top-desk.component';
import { HighlightsBetPickGroupDeskComponent } from './highlights-bet-pick-group-desk.component';

const ROWS_PER_STEP = 20;

/** What each kind is called, and where all its matches are. */
const kinds = {
  [HighlightType.TOP]: { title: 'title.top_matches', path: 'TOP_OFFER' },
  [HighlightType.BONUS]: { title: 'title.bonus_tip', path: 'BONUS_OFFER' },
  [HighlightType.LAST_MIN]: { title: 'matches_title_LAST', path: 'NEXT_OFFER' },
} as const;

/** A list of highlights on the desktop, one sport at a time. */
@Component({
  selector: 'tq-highlights-matches-overview-desk',
  templateUrl: './highlights-matches-overview-desk.component.html',
  styleUrls: [
    '../match-row/offer-grid.css',
    '../match-lists/match-lists.css',
    './highlights-matches-overview-desk.component.css',
  ],
  // The header of the columns is drawn with it as well.
  encapsulation: ViewEncapsulation.None,
  imports: [
    ArrowsComponent,
    HighlightsBetPickGroupDeskComponent,
    HorizontalScrollDirective,
    MatchTopDeskComponent,
    MoreRowsComponent,
    NotLoadedComponent,
    RouterLink,
    TranslatePipe,
  ],
})
export class HighlightsMatchesOverviewDeskComponent {
  private readonly isKiosk = inject(KioskHandlerService).isKioskMode();
  private readonly translationsService = inject(TranslationsService);

  readonly componentType = input.required<HighlightListType>();

  protected readonly matches = new HighlightMatches(this.componentType);
  protected readonly list = this.matches.list;
  protected readonly kind = computed(() => kinds[this.componentType()]);
  protected readonly loadStep = signal(ROWS_PER_STEP);
  protected readonly shownMatches = computed(() => this.matches.get()?.slice(0, this.loadStep()));

  protected readonly ROWS_PER_STEP = ROWS_PER_STEP;

  /** Paths change with the language. */
  protected getFullList(): string {
    const { path } = this.kind();
    return `/${AppNavigationRoutes[this.isKiosk ? (`KIOSK_${path}` as const) : path]}`;
  }

  protected getShortName(sport: string): string {
    const { translationsService } = this;
    return translationsService.getShortName(sport) || translationsService.getSportName(sport) || '';
  }

  /** The ending of an element id. */
  protected toId(title: string): string {
    return title.toLowerCase().replace(/\s+/g, '-');
  }
}
