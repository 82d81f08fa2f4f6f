import { Service } from '@angular/core';
import { distinctUntilChanged, map, Observable } from 'rxjs';
import { StateValue } from '../../platform/base/state/state-value';
import { PageCover } from './page-cover';

/** The search in the prematch offer. Its results lie over the page. */
@Service()
export class PrematchOfferSearchService {
  private readonly searchTerm = new StateValue('');
  private readonly results = new PageCover();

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
    return this.results.isShown();
  }

  getShowSearchResultAsObs(): Observable<boolean> {
    return this.follow(() => this.results.isShown());
  }

  /** True while the results are shown, and also while they wait behind the page of a match. */
  isSearching(): boolean {
    return this.results.isOpen();
  }

  isSearchingAsObs(): Observable<boolean> {
    return this.follow(() => this.results.isOpen());
  }

  updateShowSearchResult(shown: boolean): void {
    this.results.toggle(shown);
  }

  /** Emits when the player has left the search for another page, or begins anew. */
  getAbandonedAsObs(): Observable<void> {
    return this.results.getLeft();
  }

  private follow(read: () => boolean): Observable<boolean> {
    return this.results.getChanges().pipe(map(read), distinctUntilChanged());
  }
}
