/*
 * Draws either the player's favourites or one flat list of matches with the notices above it. The
 * matches come from ResultsHelperService and are cut to the row limit of ListPlaceService, which
 * the element at the end of the list raises. Reporting of searches starts with the component and
 * ends with it.
 */
import { Component, computed, inject } from '@angular/core';
import { MoreRowsComponent } from '../../../shared/scrolling/more-rows.component';
import { ResultsHelperService } from '../../state/results-helper.service';
import { ListPlaceService } from '../lists/list-place.service';
import { ResultsFavouriteContainerComponent } from '../lists/results-favourite-container.component';
import { ResultRowComponent } from '../rows/result-row.component';
import { ResultsNoticesComponent } from './results-notices.component';
import { reportSearches } from './search-reports';

/** The matches on the results page of the phone. */
@Component({
  selector: 'tq-results-container-mob',
  template: `
    @if (resultsHelperService.isFavorites()) {
      <tq-results-favourite-container />
    } @else {
      <tq-results-notices />
      @for (match of rows(); track match.id) {
        <tq-result-row [match]="match" />
      }
      <tq-more-rows [(shown)]="place.rows" [all]="matches().length" [step]="place.step()" />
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
  protected readonly place = inject(ListPlaceService);
  protected readonly resultsHelperService = inject(ResultsHelperService);

  protected readonly matches = computed(() => this.resultsHelperService.getMatches());
  protected readonly rows = computed(() => this.matches().slice(0, this.place.rows()));

  constructor() {
    // With 0 ms a term is still reported from a timer, but without waiting for a pause in typing.
    // The call must stay in the constructor, because it injects services.
    reportSearches(0);
  }
}
