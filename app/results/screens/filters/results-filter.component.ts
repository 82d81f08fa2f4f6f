import { Component, inject, viewChild } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { KioskHandlerService } from '../../../shared/kiosk/kiosk-handler.service';
import { SearchComponent } from '../../../shared/search/search.component';
import { ResultsHelperService, ResultsSort } from '../../state/results-helper.service';
import { ShownResultsService } from '../shown-results.service';
import { ResultsDateComponent } from './results-date.component';
import { ResultsSortFilterComponent } from './results-sort-filter.component';

/** What the results page of the desktop shows: which matches, of which day, in which order. */
@Component({
  selector: 'tq-results-filter',
  templateUrl: './results-filter.component.html',
  styleUrl: './results-filter.component.css',
  imports: [ResultsDateComponent, ResultsSortFilterComponent, SearchComponent, TranslatePipe],
})
export class ResultsFilterComponent {
  protected readonly resultsHelperService = inject(ResultsHelperService);
  protected readonly shown = inject(ShownResultsService);
  protected readonly isKiosk = inject(KioskHandlerService).isKioskMode();

  private readonly search = viewChild.required(SearchComponent);
  protected readonly ResultsSort = ResultsSort;

  constructor() {
    // The new search box is empty, so an earlier search must not go on.
    this.resultsHelperService.updateSearchMode(false);
  }

  protected toggleFavorites(): void {
    const filter = this.shown.isFavorites() ? ResultsSort.ALL : ResultsSort.FAV;
    this.resultsHelperService.updateResultsSort(filter);
  }

  protected endSearch(): void {
    this.resultsHelperService.updateSearchTerm('');
    this.resultsHelperService.updateSearchMode(false);
    this.search().toggleSearchMode(false);
  }
}
