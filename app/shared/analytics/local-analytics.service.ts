import { inject, Service } from '@angular/core';
import { Observable, Subject } from 'rxjs';
import type { SearchAnalytics } from '../../platform/offer/offer-records';
import { SearchService } from '../../platform/offer/search.service';

/** Which searches the player makes, and which of their results he opens. */
@Service()
export class LocalAnalyticsService {
  private readonly searchService = inject(SearchService);
  private readonly clickedResults = new Subject<string>();

  /** Called when the player opens a search result; `label` names the search that found it. */
  emitClickedSearchDataChangeSubject(label: string): void {
    this.clickedResults.next(label);
  }

  getClickedSearchDataChangeSubjectAsObservable(): Observable<string> {
    return this.clickedResults.asObservable();
  }

  sendClickedSearchDataChange(
    numOfSearchResults: number,
    searchQuery: string,
    searchType: SearchAnalytics['searchType'],
    searchResultSelected = '',
  ): void {
    this.searchService.emitSearchDataChangeSubject({
      numOfSearchResults,
      searchQuery,
      searchType,
      searchResultSelected,
    });
  }
}
