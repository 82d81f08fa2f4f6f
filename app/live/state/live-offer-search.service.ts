import { inject, Service } from '@angular/core';
import { debounceTime, Observable } from 'rxjs';
import { StateValue } from '../../platform/base/state-value';
import { LiveOfferHelperService } from './live-offer-helper.service';

/** A query counts after this pause in typing. Screens that read `isQueryValid` must wait as long. */
export const LiveSearchDebounceTime = 200;

/** The search over the live offer. It ends whenever the player chooses another live sport. */
@Service()
export class LiveOfferSearchService {
  private readonly searchMode = new StateValue(false);
  private readonly searchQuery = new StateValue('');
  private readonly resetExpandedSports = new StateValue(false);
  /** The query that was last searched for. A text typed while the search is off does not count. */
  private searchedQuery = '';

  constructor() {
    this.searchQuery.changes.pipe(debounceTime(LiveSearchDebounceTime)).subscribe((query) => {
      if (this.searchMode.get()) this.searchedQuery = query;
    });
    inject(LiveOfferHelperService)
      .getSelectedSportAsObs()
      .subscribe(() => this.updateSearchMode(false));
  }

  getSearchModeAsObs(): Observable<boolean> {
    return this.searchMode.changes;
  }

  updateSearchMode(on: boolean): void {
    this.searchMode.publish(on);
  }

  getSearchQueryAsObs(): Observable<string> {
    return this.searchQuery.changes;
  }

  updateSearchQuery(query: string): void {
    this.searchQuery.publish(query);
  }

  isQueryStringEmpty(): boolean {
    return this.searchedQuery.trim() === '';
  }

  /** A query needs three characters. One digit is enough, since it may begin a match code. */
  isQueryValid(): boolean {
    return (
      !this.isQueryStringEmpty() &&
      (this.searchedQuery.length >= 3 || /^\d/.test(this.searchedQuery))
    );
  }

  /** Ends the search, for example when the player opens one of the matches found. */
  resetSearch(): void {
    this.updateSearchMode(false);
    this.updateSearchQuery('');
  }

  getResetExpandedSportsAsObs(): Observable<boolean> {
    return this.resetExpandedSports.changes;
  }

  updateResetExpandedSports(reset: boolean): void {
    this.resetExpandedSports.publish(reset);
  }
}
