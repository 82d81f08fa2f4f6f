import { Service } from '@angular/core';
import { Observable } from 'rxjs';
import { StateValue } from '../../platform/base/state-value';

/** What the results page shows. */
@Service()
export class ResultsHelperService {
  private readonly searchTerm = new StateValue('');
  private readonly searchMode = new StateValue(false);

  getSearchTermAsObservable(): Observable<string> {
    return this.searchTerm.changes;
  }

  updateSearchTerm(term: string): void {
    if (term !== this.searchTerm.get()) this.searchTerm.publish(term);
  }

  getSearchModeAsObservable(): Observable<boolean> {
    return this.searchMode.changes;
  }

  updateSearchMode(on: boolean): void {
    if (on !== this.searchMode.get()) this.searchMode.publish(on);
  }
}
