import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { filter, map } from 'rxjs';
import { ViewTypeService } from '../../../platform/base/page/view-type.service';
import { LiveMessageProcessorService } from '../../../platform/live/live-message-processor.service';
import { isDisplayable, type LiveMatchHeader } from '../../../platform/live/live-records';
import { toMatchFilter } from '../../../platform/results/match-filter';
import { LocalAnalyticsService } from '../../../shared/analytics/local-analytics.service';
import { isCovered } from '../../../shared/page-base/is-covered';
import { PageFrameComponent } from '../../../shared/page-base/page-frame.component';
import { FoundCountComponent } from '../../../shared/search/found-count.component';
import { LiveMatchesService } from '../../state/live-matches.service';
import { LiveOfferSearchService } from '../../state/live-offer-search.service';
import { LiveRouteService } from '../../state/live-route.service';
import { LiveMatchListComponent } from '../match-list/live-match-list.component';

/**
 * How many rows are shown at first, and how many are added when the player reaches the end of the list.
 */
const LOAD_STEP = 25;
/** The statistics of searches leave out the first digits of a match code. */
const SHORTEST_COUNTED_QUERY = 3;

/** The running matches that a search has found. They are shown instead of the page or of its lists. */
@Component({
  selector: 'tq-live-searched-matches',
  templateUrl: './live-searched-matches.component.html',
  styleUrl: './live-searched-matches.component.css',
  imports: [
    FoundCountComponent,
    LiveMatchListComponent,
    NgTemplateOutlet,
    PageFrameComponent,
    TranslatePipe,
  ],
})
export class LiveSearchedMatchesComponent {
  private readonly processor = inject(LiveMessageProcessorService);
  private readonly localAnalyticsService = inject(LocalAnalyticsService);
  private readonly liveMatchesService = inject(LiveMatchesService);
  private readonly liveRouteService = inject(LiveRouteService);
  private readonly liveOfferSearchService = inject(LiveOfferSearchService);
  protected readonly viewTypeService = inject(ViewTypeService);

  protected readonly step = LOAD_STEP;
  private readonly search = toSignal(
    this.liveOfferSearchService.getSearchedQueryAsObs().pipe(
      filter(() => this.liveOfferSearchService.isQueryValid()),
      map((query) => ({ query, found: this.find(query) })),
    ),
  );
  /**
   * A match that has ended leaves the list. One that has begun since the search appears only
   * after the next search.
   */
  protected readonly matches = computed(() =>
    (this.search()?.found ?? []).filter(
      (match) => isDisplayable(match) && this.processor.getLiveHeader(match.matchCode),
    ),
  );
  protected readonly query = computed(() => this.search()?.query ?? '');

  constructor() {
    // The phone keeps this list under other pages, from which matches are opened as well.
    const isListCovered = isCovered();
    this.localAnalyticsService
      .getClickedSearchDataChangeSubjectAsObservable()
      .pipe(
        filter(() => !isListCovered()),
        takeUntilDestroyed(),
      )
      .subscribe((match) => this.report(this.matches().length, this.query(), match));
  }

  private find(query: string): LiveMatchHeader[] {
    const isMeant = toMatchFilter(query);
    const found = this.liveMatchesService
      .filterFavoriteMatches(this.liveRouteService.getSelectedRoute() === 'FAVORITES')
      .filter((match) => isDisplayable(match) && isMeant(match));
    this.report(found.length, query);
    return found;
  }

  /** `opened` is the match that the player has opened, missing for the search itself. */
  private report(found: number, query: string, opened?: string): void {
    if (query.length < SHORTEST_COUNTED_QUERY) return;
    this.localAnalyticsService.sendClickedSearchDataChange(found, query, 'live_betting', opened);
  }
}
