import { inject, Service } from '@angular/core';
import { NEVER } from 'rxjs';
import { isLongEnough, MatchSearches, SearchArea } from '../../shared/search/match-searches';
import { ResultsHelperService } from './results-helper.service';

/** Passes what is typed into the search box of the results page to the results. */
@Service()
export class ResultSearchesService implements MatchSearches {
  private readonly resultsHelperService = inject(ResultsHelperService);

  readonly toggleRequests = NEVER;

  search(_service: SearchArea, text: string): void {
    void this.resultsHelperService.updateSearchTerm(isLongEnough(text) ? text : '');
  }
}
