import { HttpParams } from '@angular/common/http';
import { Service } from '@angular/core';
import { Observable } from 'rxjs';
import type { FilterParams } from '../../platform/offer/filter-params';
import { TimeFilter } from '../../platform/offer/offer-records';
import { StateValue } from '../../platform/base/state-value';

const hours: Partial<Record<TimeFilter, number>> = {
  [TimeFilter.ONE_HOUR]: 1,
  [TimeFilter.THREE_HOURS]: 3,
  [TimeFilter.TWELVE_HOURS]: 12,
  [TimeFilter.THREE_DAYS]: 72,
};

/** The time within which the matches of the offer begin, as the player has chosen it. */
@Service()
export class FilterParamsImplService implements FilterParams {
  private readonly selectedFilter = new StateValue<TimeFilter>(TimeFilter.ALL);

  getSelectedFilter(): TimeFilter {
    return this.selectedFilter.get();
  }

  getTimeFilterObs(): Observable<TimeFilter> {
    return this.selectedFilter.changes;
  }

  /** Also tells a repeated choice: the lists are then loaded anew. */
  changeFilter(filter: TimeFilter): void {
    this.selectedFilter.publish(filter);
  }

  resetTimeFilter(): void {
    this.selectedFilter.publish(TimeFilter.ALL);
  }

  generateFilterParams(annex: string, filter?: TimeFilter): HttpParams {
    const params = new HttpParams().set('annex', annex);
    if (filter === TimeFilter.TWENTY_FOUR_HOURS) return params.set('date', today());
    const ahead = filter === undefined ? undefined : hours[filter];
    return ahead ? params.set('hours', ahead) : params;
  }
}

/** "dd.MM.yyyy", the German form. */
function today(): string {
  return new Date().toLocaleDateString('de', { day: '2-digit', month: '2-digit', year: 'numeric' });
}
