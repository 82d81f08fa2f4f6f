import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { LiveMediaPanelComponent } from '../../live/pages/media/live-media-panel.component';
import { LiveSearchedMatchesComponent } from '../../live/pages/search/live-searched-matches.component';
import { LiveSportsComponent } from '../../live/pages/sports/live-sports.component';
import { LiveUpcomingSportTreeComponent } from '../../live/pages/sports/live-upcoming-sport-tree.component';
import { LiveOfferNavigationComponent } from '../../live/pages/tabs/live-offer-navigation.component';
import { LiveSportTreeComponent } from '../../live/pages/tree/live-sport-tree.component';
import { LiveOfferNavService, LiveOfferRoute } from '../../live/state/live-offer-nav.service';
import { LiveOfferSearchService } from '../../live/state/live-offer-search.service';
import { LiveSportTreeService } from '../../live/state/live-sport-tree.service';
import { LiveUpcomingSportTreeService } from '../../live/state/live-upcoming-sport-tree.service';
import { TimeOfferFilterComponent } from '../../prematch/pages/offer-filters/time-offer-filter.component';
import { firstScreenStands } from '../../shared/after-first-screen';
import { MatchSearchesToken } from '../../shared/search/match-searches';
import { SearchComponent } from '../../shared/search/search.component';
import { MatchSearchesService } from '../match-searches.service';
import { PageStack } from '../page-stack/page-stack';
import { TicketColumnComponent } from './ticket-column.component';

/** Tabs, sports, page and ticket side by side: the live offer on the desktop and on a terminal. */
@Component({
  selector: 'tq-live-columns',
  templateUrl: './live-columns.component.html',
  styleUrl: './desktop-frame.css',
  imports: [
    LiveMediaPanelComponent,
    LiveOfferNavigationComponent,
    LiveSearchedMatchesComponent,
    LiveSportTreeComponent,
    LiveSportsComponent,
    LiveUpcomingSportTreeComponent,
    PageStack,
    SearchComponent,
    TicketColumnComponent,
    TimeOfferFilterComponent,
    TranslatePipe,
  ],
  providers: [{ provide: MatchSearchesToken, useExisting: MatchSearchesService }],
})
export class LiveColumnsComponent {
  private readonly liveOfferNavService = inject(LiveOfferNavService);
  private readonly liveUpcomingSportTreeService = inject(LiveUpcomingSportTreeService);
  protected readonly search = inject(LiveOfferSearchService);
  protected readonly firstScreenStands = firstScreenStands;

  protected readonly sportTree = toSignal(
    inject(LiveSportTreeService).getShowLiveSportMultiviewTreeAsObs(),
  );
  private readonly timeFilter = toSignal(this.liveOfferNavService.getShowTimeOfferFilterAsObs());
  protected readonly showsTimeFilter = computed(
    () => this.timeFilter() && !this.search.getSearchMode(),
  );
  /** Whether the sports are in a narrow column. Otherwise the tree of matches is in its place. */
  protected readonly showsSportRail = computed(
    () => !this.sportTree() || this.search.getSearchMode(),
  );
  /** During a search the sports of the running matches are shown, because the search finds only these. */
  protected readonly showsUpcomingSports = computed(
    () =>
      this.liveUpcomingSportTreeService.getShowUpcomingSportTree() && !this.search.getSearchMode(),
  );

  protected getRoute(): LiveOfferRoute {
    return this.liveOfferNavService.getSelectedRoute();
  }
}
