import { inject, Service } from '@angular/core';
import { Observable, Subject } from 'rxjs';
import { StateValue } from '../../platform/base/state-value';
import { OfferResetService } from './offer-reset.service';

/** The search in the prematch offer. Its results replace the page. */
@Service()
export class PrematchOfferSearchService {
  private readonly searchTerm = new StateValue('');
  private readonly showSearchResult = new StateValue(false);
  private readonly searching = new StateValue(false);
  private readonly abandoned = new Subject<void>();

  constructor() {
    inject(OfferResetService)
      .getResetOfferEvent()
      .subscribe(() => this.updateShowSearchResult(false));
  }

  getSearchTerm(): string {
    return this.searchTerm.get();
  }

  getSearchTermAsObs(): Observable<string> {
    return this.searchTerm.changes;
  }

  /** The text stays when the results close, because the next search may begin with it. */
  updateSearchTerm(term: string): void {
    if (term !== this.searchTerm.get()) this.searchTerm.publish(term);
  }

  getShowSearchResult(): boolean {
    return this.showSearchResult.get();
  }

  getShowSearchResultAsObs(): Observable<boolean> {
    return this.showSearchResult.changes;
  }

  /** True while the results are shown, and also while they wait behind the page of a match. */
  isSearching(): boolean {
    return this.searching.get();
  }

  isSearchingAsObs(): Observable<boolean> {
    return this.searching.changes;
  }

  updateShowSearchResult(shown: boolean): void {
    if (shown !== this.showSearchResult.get()) this.showSearchResult.publish(shown);
    if (shown !== this.searching.get()) this.searching.publish(shown);
  }

  /** Hides the results when the player opens one of the matches. They are shown again when he returns. */
  leaveForMatch(): void {
    if (this.getShowSearchResult()) this.showSearchResult.publish(false);
  }

  /**
   * Called when a page of the offer is shown. `isSamePage` tells whether it is the page on which
   * the player has searched.
   */
  enterPage(isSamePage: boolean): void {
    if (!this.isSearching()) return;
    this.updateShowSearchResult(isSamePage);
    if (!isSamePage) this.abandoned.next();
  }

  /** Emits when the player has left the search for another page. */
  getAbandonedAsObs(): Observable<void> {
    return this.abandoned.asObservable();
  }
}
