import { inject, Service } from '@angular/core';
import { filter } from 'rxjs';
import { StateValue } from '../../platform/base/state/state-value';
import { OfferSortType } from '../../shared/offer/offer-sort-type';
import { OfferResetService } from './offer-reset.service';

/** The player's choice between match lists by league and by kick-off. The header resets it. */
@Service()
export class SortChoiceService {
  private readonly sort = new StateValue<OfferSortType>(OfferSortType.LEAGUE);

  constructor() {
    inject(OfferResetService)
      .getResetOfferEvent()
      .pipe(filter((by) => by === 'header'))
      .subscribe(() => this.updateSort(OfferSortType.LEAGUE));
  }

  getSortAsValue(): OfferSortType {
    return this.sort.get();
  }

  updateSort(type: OfferSortType): void {
    this.sort.publish(type);
  }
}
