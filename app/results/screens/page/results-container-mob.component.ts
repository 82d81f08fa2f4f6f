import { Component, computed, inject } from '@angular/core';
import { firstRows } from '../../../shared/scrolling/first-rows';
import { MoreRowsComponent } from '../../../shared/scrolling/more-rows.component';
import { ResultsFavouriteContainerComponent } from '../lists/results-favourite-container.component';
import { ResultRowComponent } from '../rows/result-row.component';
import { ShownResultsService } from '../shown-results.service';
import { ResultsNoticesComponent } from './results-notices.component';
import { reportSearches } from './search-reports';

const ROWS_PER_STEP = 11;

/** The matches on the results page of the phone. */
@Component({
  selector: 'tq-results-container-mob',
  template: `
    @if (shown.isFavorites()) {
      <tq-results-favourite-container />
    } @else {
      <tq-results-notices />
      @for (match of rows(); track match.id) {
        <tq-result-row [match]="match" />
      }
      <tq-more-rows [(shown)]="loadStep" [all]="shown.matches().length" [step]="ROWS_PER_STEP" />
    }
  `,
  styles: `
    :host {
      position: relative;
      display: block;
    }
  `,
  imports: [
    MoreRowsComponent,
    ResultRowComponent,
    ResultsFavouriteContainerComponent,
    ResultsNoticesComponent,
  ],
})
export class ResultsContainerMobComponent {
  protected readonly shown = inject(ShownResultsService);

  protected readonly ROWS_PER_STEP = ROWS_PER_STEP;
  protected readonly loadStep = firstRows(ROWS_PER_STEP);
  protected readonly rows = computed(() => this.shown.matches().slice(0, this.loadStep()));

  constructor() {
    reportSearches(0);
  }
}
