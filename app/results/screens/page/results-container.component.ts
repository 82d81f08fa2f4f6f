/*
 * Chooses what the results page draws: the favourites, or the notices followed by the matches by
 * time or by league. It passes the full array on, and the chosen list decides how many rows to
 * draw. Without matches no list is created, so the notices stand alone. Outside kiosk mode the
 * breadcrumbs follow at the bottom.
 */
import { Component, computed, inject } from '@angular/core';
import { KioskHandlerService } from '../../../shared/kiosk/kiosk-handler.service';
import { OfferSortType } from '../../../shared/offer/offer-sort-type';
import { ResultsHelperService } from '../../state/results-helper.service';
import { ResultBreadcrumbsComponent } from '../lists/result-breadcrumbs.component';
import { ResultsByLeaguesComponent } from '../lists/results-by-leagues.component';
import { ResultsByTimeComponent } from '../lists/results-by-time.component';
import { ResultsFavouriteContainerComponent } from '../lists/results-favourite-container.component';
import { ResultsNoticesComponent } from './results-notices.component';
import { reportSearches } from './search-reports';

/** The matches on the results page of the desktop, by time or by league. */
@Component({
  selector: 'tq-results-container',
  template: `
    @if (resultsHelperService.isFavorites()) {
      <tq-results-favourite-container />
    } @else {
      <tq-results-notices />
      @if (matches().length > 0) {
        @if (isByTime()) {
          <tq-results-by-time [matches]="matches()" />
        } @else {
          <tq-results-by-leagues [matches]="matches()" />
        }
      }
    }
    @if (!isKiosk) {
      <tq-result-breadcrumbs />
    }
  `,
  styles: `
    :host {
      position: relative;
      display: flex;
      flex-direction: column;
      min-height: 100%;
      padding: 0 8px;
    }
    /* At the lower edge, where the rows that come do not push it away. */
    tq-result-breadcrumbs {
      margin-top: auto;
    }
  `,
  imports: [
    ResultBreadcrumbsComponent,
    ResultsByLeaguesComponent,
    ResultsByTimeComponent,
    ResultsFavouriteContainerComponent,
    ResultsNoticesComponent,
  ],
})
export class ResultsContainerComponent {
  protected readonly resultsHelperService = inject(ResultsHelperService);
  protected readonly isKiosk = inject(KioskHandlerService).isKioskMode();

  protected readonly matches = computed(() => this.resultsHelperService.getMatches());
  /**
   * Only TIME gives the list by time; any other sort value falls to the list by leagues.
   */
  protected readonly isByTime = computed(
    () => this.resultsHelperService.getSortAsValue() === OfferSortType.TIME,
  );

  constructor() {
    // A term counts as a search once it has stood unchanged for 500 ms, so the steps of typing are
    // not reported one by one. This needs the injection context of the constructor.
    reportSearches(500);
  }
}
