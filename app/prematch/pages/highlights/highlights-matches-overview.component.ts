import { NgTemplateOutlet } from '@angular/common';
import { booleanAttribute, Component, computed, inject, input, signal } from '@angular/core';
import { RouterLink } from '@angular/router';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslatePipe } from '@ngx-translate/core';
import { TranslationsService } from '../../../platform/start-up/translations.service';
import { NotLoadedComponent } from '../../../shared/not-loaded/not-loaded.component';
import { AppNavigationRoutes } from '../../../shared/routes/app-navigation-routes';
import { HorizontalScrollDirective } from '../../../shared/scrolling/horizontal-scroll.directive';
import { MoreRowsComponent } from '../../../shared/scrolling/more-rows.component';
import { HighlightMatches } from '../../state/highlight-matches';
import type { HighlightListType } from '../../state/prematch-highlights.service';
import { MatchTopComponent } from '../match-row/match-top.component';
import { PhoneSectionComponent } from '../phone-tree/phone-section.component';
import { HighlightsBetPickGroupMobComponent } from './highlights-bet-pick-group-mob.component';

const ROWS_PER_STEP = 12;
/** As many grey rows as the start page shows matches. */
const waitingRows = Array(5);

/** A list of highlights on the phone: a page of its own, or a section of the start page. */
@Component({
  selector: 'tq-highlights-matches-overview',
  templateUrl: './highlights-matches-overview.component.html',
  styleUrl: './highlights-matches-overview.component.css',
  imports: [
    HighlightsBetPickGroupMobComponent,
    HorizontalScrollDirective,
    MatchTopComponent,
    MoreRowsComponent,
    NgTemplateOutlet,
    NotLoadedComponent,
    PhoneSectionComponent,
    RouterLink,
    TranslatePipe,
  ],
})
export class HighlightsMatchesOverviewComponent {
  private readonly outlet = inject(IonRouterOutlet);
  private readonly navController = inject(NavController);
  private readonly translationsService = inject(TranslationsService);

  readonly componentType = input.required<HighlightListType>();
  /** Heading of the row that leads back; no such row without it. */
  readonly title = input('');
  /** A section that opens and closes, with a way to the whole list. */
  readonly expandSection = input(false, { transform: booleanAttribute });

  protected readonly matches = new HighlightMatches(this.componentType);
  protected readonly list = this.matches.list;
  protected readonly loadStep = signal(ROWS_PER_STEP);
  protected readonly shownMatches = computed(() => this.matches.get()?.slice(0, this.loadStep()));

  protected readonly ROWS_PER_STEP = ROWS_PER_STEP;
  protected readonly waitingRows = waitingRows;

  protected getShortName(sport: string): string {
    return this.translationsService.getShortName(sport) ?? sport;
  }

  protected getFullList(): string {
    return `/${AppNavigationRoutes.NEXT_OFFER}`;
  }

  /** A page that was opened by its address has nothing behind it. */
  protected backToSportOfferOverview(): void {
    if (this.outlet.canGoBack()) this.navController.back();
    else void this.navController.navigateBack(`/${AppNavigationRoutes.OFFER}`);
  }
}
