import { inject, Service } from '@angular/core';
import { map, merge } from 'rxjs';
import { LiveHighlightedMatchesScrollService } from '../live/state/live-highlighted-matches-scroll.service';
import { LiveOfferSearchService } from '../live/state/live-offer-search.service';
import { PrematchOfferSearchService } from '../prematch/state/prematch-offer-search.service';
import { isLongEnough, MatchSearches, SearchArea } from '../shared/search/match-searches';

/** Passes what is typed into a search box to the area that the box belongs to. */
@Service()
export class MatchSearchesService implements MatchSearches {
  private readonly liveOfferSearchService = inject(LiveOfferSearchService);
  private readonly prematchOfferSearchService = inject(PrematchOfferSearchService);

  readonly toggleRequests = merge(
    inject(LiveHighlightedMatchesScrollService).getToggleSearchModeAsObs(),
    this.prematchOfferSearchService.getAbandonedAsObs().pipe(map(() => false)),
  );

  search(service: SearchArea, text: string): void {
    const isSearch = isLongEnough(text);
    switch (service) {
      case 'offer':
        if (isSearch) this.liveOfferSearchService.updateSearchQuery(text);
        return this.liveOfferSearchService.updateSearchMode(isSearch);
      case 'prematch':
        if (isSearch) this.prematchOfferSearchService.updateSearchTerm(text);
        return this.prematchOfferSearchService.updateShowSearchResult(isSearch);
      case 'results':
        // The page of the results brings its own search, so that the first pages need not load it.
        return;
    }
  }
}
