import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { LiveMediaPanelComponent } from '../../live/pages/media/live-media-panel.component';
import { LiveSearchedMatchesComponent } from '../../live/pages/search/live-searched-matches.component';
import { LiveSportsComponent } from '../../live/pages/sports/live-sports.component';
import { LiveUpcomingSportTreeComponent } from '../../live/pages/sports/live-upcoming-sport-tree.component';
import { LiveOfferNavigationComponent } from '../../live/pages/tabs/live-offer-navigation.component';
import { LiveSportTreeComponent } from '../../live/pages/tree/live-sport-tree.component';
import { LiveOfferSearchService } from '../../live/state/live-offer-search.service';
import { LiveRouteService, LiveOfferRoute } from '../../live/state/live-route.service';
import { LiveSportTreeService } from '../../live/state/live-sport-tree.service';
import { LiveUpcomingSportTreeService } from '../../live/state/live-upcoming-sport-tree.service';
import { TimeOfferFilterComponent } from '../../prematch/pages/offer-filters/time-offer-filter.component';
import { PrematchSearchResultsComponent } from '../../prematch/pages/search/prematch-search-results.component';
import { PrematchOfferSearchService } from '../../prematch/state/prematch-offer-search.service';
import { firstScreenStands } from '../../shared/after-first-screen';
import { MatchSearchesToken } from '../../shared/search/match-searches';
import { SearchComponent } from '../../shared/search/search.component';
import { MatchSearchesService } from '../match-searches.service';
import { PageStack } from '../page-stack/page-stack';
import { SkipFromOddDirective } from './skip-from-odd.directive';
import { TicketColumnComponent } from './ticket-column.component';

/** Tabs, sports, page and ticket side by side: the live offer on the desktop and on a terminal. */
@Component({
  selector: 'tq-live-columns',
  templateUrl: './live-columns.component.html',
  styleUrls: ['./desktop-frame.css', './skip.css'],
  imports: [
    LiveMediaPanelComponent,
    LiveOfferNavigationComponent,
    LiveSearchedMatchesComponent,
    LiveSportTreeComponent,
    LiveSportsComponent,
    LiveUpcomingSportTreeComponent,
    PageStack,
    PrematchSearchResultsComponent,
    SearchComponent,
    SkipFromOddDirective,
    TicketColumnComponent,
    TimeOfferFilterComponent,
    TranslatePipe,
  ],
  providers: [{ provide: MatchSearchesToken, useExisting: MatchSearchesService }],
})
export class LiveColumnsComponent {
  private readonly liveRouteService = inject(LiveRouteService);
  private readonly liveUpcomingSportTreeService = inject(LiveUpcomingSportTreeService);
  protected readonly search = inject(LiveOfferSearchService);
  /** The search box finds what its page lists: on that of the upcoming matches the offer, else running matches. */
  protected readonly searchToCome = inject(PrematchOfferSearchService);
  protected readonly firstScreenStands = firstScreenStands;

  protected readonly sportTree = toSignal(
    inject(LiveSportTreeService).getShowLiveSportMultiviewTreeAsObs(),
  );
  protected readonly showsTimeFilter = toSignal(
    this.liveRouteService.getShowTimeOfferFilterAsObs(),
  );
  /** Whether the sports are in a narrow column. Otherwise the tree of matches is in its place. */
  protected readonly showsSportRail = computed(
    () => !this.sportTree() || this.search.getSearchMode(),
  );
  protected readonly isUpcoming = computed(() =>
    this.liveUpcomingSportTreeService.getShowUpcomingSportTree(),
  );

  constructor() {
    // The way back from a match that the search has found leads to a new frame, with an empty search box.
    this.searchToCome.updateShowSearchResult(false);
  }

  protected getRoute(): LiveOfferRoute {
    return this.liveRouteService.getSelectedRoute();
  }
}
