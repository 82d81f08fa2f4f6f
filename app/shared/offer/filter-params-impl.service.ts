import { HttpParams } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import type { Observable } from 'rxjs';
import { toFullDay } from '../../platform/base/figures/local-time';
import { operatorNow } from '../../platform/base/requests/operator-time';
import { playerTimeZone } from '../../platform/base/requests/player-time-zone';
import { StateValue } from '../../platform/base/state/state-value';
import type { FilterParams } from '../../platform/offer/filter-params';
import { TimeFilter } from '../../platform/offer/offer-records';
import { TimerService } from '../../platform/offer/timer.service';

const hours: Partial<Record<TimeFilter, number>> = {
  [TimeFilter.ONE_HOUR]: 1,
  [TimeFilter.THREE_HOURS]: 3,
  [TimeFilter.TWELVE_HOURS]: 12,
  [TimeFilter.THREE_DAYS]: 72,
};

/** The player's time filter: how soon the listed matches must begin. */
@Service()
export class FilterParamsImplService implements FilterParams {
  private readonly selectedFilter = new StateValue<TimeFilter>(TimeFilter.ALL);

  constructor() {
    // From midnight on, "today" means other matches.
    inject(TimerService)
      .whenDayBegins()
      .subscribe(() => {
        const filter = this.getSelectedFilter();
        if (filter === TimeFilter.TWENTY_FOUR_HOURS) this.changeFilter(filter);
      });
  }

  getSelectedFilter(): TimeFilter {
    return this.selectedFilter.get();
  }

  /** Whether the lists leave out matches that begin later. */
  isFiltered(): boolean {
    return this.getSelectedFilter() !== TimeFilter.ALL;
  }

  getTimeFilterObs(): Observable<TimeFilter> {
    return this.selectedFilter.changes;
  }

  /** Choosing the same filter again is emitted too, so that the lists are loaded again. */
  changeFilter(filter: TimeFilter): void {
    this.selectedFilter.publish(filter);
  }

  resetTimeFilter(): void {
    this.selectedFilter.publish(TimeFilter.ALL);
  }

  generateFilterParams(annex: string, filter?: TimeFilter): HttpParams {
    const params = new HttpParams().set('annex', annex);
    if (filter === TimeFilter.TWENTY_FOUR_HOURS)
      return params.appendAll({ date: toFullDay(operatorNow()), ...playerTimeZone() });
    const ahead = filter === undefined ? undefined : hours[filter];
    return ahead ? params.set('hours', ahead) : params;
  }
}
