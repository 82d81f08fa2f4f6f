import { inject, Service } from '@angular/core';
import { Observable, Subject } from 'rxjs';
import { StateValue } from '../../platform/base/state-value';
import { OfferResetService } from './offer-reset.service';

/** The search over the prematch offer, whose results take the place of the page. */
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

  /** The term stays when the results close: the next search may begin with it. */
  updateSearchTerm(term: string): void {
    if (term !== this.searchTerm.get()) this.searchTerm.publish(term);
  }

  getShowSearchResult(): boolean {
    return this.showSearchResult.get();
  }

  getShowSearchResultAsObs(): Observable<boolean> {
    return this.showSearchResult.changes;
  }

  /** The results are shown, or wait as they are behind a match. */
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

  /** The results make room for a match, and wait for the player to come back from it. */
  leaveForMatch(): void {
    if (this.getShowSearchResult()) this.showSearchResult.publish(false);
  }

  /** A page of the offer shows: the one that the player searched on, or another one. */
  enterPage(isSamePage: boolean): void {
    if (!this.isSearching()) return;
    this.updateShowSearchResult(isSamePage);
    if (!isSamePage) this.abandoned.next();
  }

  /** Tells that the player has left a search behind for another page. */
  getAbandonedAsObs(): Observable<void> {
    return this.abandoned.asObservable();
  }
}
