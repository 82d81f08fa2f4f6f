import { inject, Service } from '@angular/core';
import { debounceTime, Observable, Subject } from 'rxjs';
import { StateValue } from '../../platform/base/state/state-value';
import { LiveOfferHelperService } from './live-offer-helper.service';

/** The search begins when the player has not typed for this time. */
export const LiveSearchDebounceTime = 200;

/** The search over the live offer. It ends whenever the player chooses another live sport. */
@Service()
export class LiveOfferSearchService {
  private readonly searchMode = new StateValue(false);
  private readonly searchQuery = new Subject<string>();
  /** The query that was last searched for. A text typed while the search is off does not count. */
  private readonly searchedQuery = new StateValue('');

  constructor() {
    this.searchQuery.pipe(debounceTime(LiveSearchDebounceTime)).subscribe((query) => {
      if (this.searchMode.get()) this.searchedQuery.publish(query);
    });
    inject(LiveOfferHelperService)
      .getSelectedSportAsObs()
      .subscribe(() => this.updateSearchMode(false));
  }

  getSearchMode(): boolean {
    return this.searchMode.get();
  }

  updateSearchMode(on: boolean): void {
    // Hides the results of an earlier search until the new search begins.
    if (on && !this.searchMode.get()) this.searchedQuery.publish('');
    this.searchMode.publish(on);
  }

  updateSearchQuery(query: string): void {
    this.searchQuery.next(query);
  }

  /** Emits with each search, also when the player asks for the same text again. */
  getSearchedQueryAsObs(): Observable<string> {
    return this.searchedQuery.changes;
  }

  isQueryStringEmpty(): boolean {
    return this.searchedQuery.get().trim() === '';
  }

  /** A query needs three characters. One digit is enough, since it may begin a match code. */
  isQueryValid(): boolean {
    const query = this.searchedQuery.get();
    return !this.isQueryStringEmpty() && (query.length >= 3 || /^\d/.test(query));
  }

  /** Whether the results are shown instead of the page. */
  showsResults(): boolean {
    return this.searchMode.get() && this.isQueryValid();
  }

  /** Ends the search, for example when the player opens one of the matches found. */
  resetSearch(): void {
    this.updateSearchMode(false);
    this.updateSearchQuery('');
  }
}
