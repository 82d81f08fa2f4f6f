import { Component, inject, viewChild } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { SearchComponent } from '../../../shared/search/search.component';
import { ResultsHelperService } from '../../state/results-helper.service';
import { ResultsDateComponent } from './results-date.component';
import { ResultsSortFilterComponent } from './results-sort-filter.component';
import { ResultsTabsComponent } from './results-tabs.component';

/** What the results page of the desktop shows: which matches, of which day, in which order. */
@Component({
  selector: 'tq-results-filter',
  templateUrl: './results-filter.component.html',
  styleUrl: './results-filter.component.css',
  imports: [
    ResultsDateComponent,
    ResultsSortFilterComponent,
    ResultsTabsComponent,
    SearchComponent,
    TranslatePipe,
  ],
})
export class ResultsFilterComponent {
  protected readonly resultsHelperService = inject(ResultsHelperService);

  private readonly search = viewChild.required(SearchComponent);

  constructor() {
    // The new search box is empty, so an earlier search must not go on.
    void this.resultsHelperService.updateSearchTerm('');
  }

  protected endSearch(): void {
    void this.resultsHelperService.updateSearchTerm('');
    this.search().toggleSearchMode(false);
  }
}
