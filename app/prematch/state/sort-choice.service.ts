import { Location } from '@angular/common';
import { inject, Service } from '@angular/core';
import { filter } from 'rxjs';
import { StateValue } from '../../platform/base/state/state-value';
import { OfferSortType } from '../../shared/offer/offer-sort-type';
import { OfferPlaceService } from './offer-place.service';
import { OfferResetService } from './offer-reset.service';

/**
 * The player's choice between match lists by league and by kick-off. The header resets it, but when it has led him
 * away, going back shows the list in its old order.
 */
@Service()
export class SortChoiceService {
  private readonly location = inject(Location);
  private readonly sort = new StateValue<OfferSortType>(OfferSortType.LEAGUE);
  /** By the address of the page that the player left through the header. */
  private readonly left = new Map<string, OfferSortType>();

  constructor() {
    inject(OfferResetService)
      .getResetOfferEvent()
      .pipe(filter((by) => by === 'header'))
      .subscribe(() => {
        this.left.set(this.location.path(), this.sort.get());
        this.updateSort(OfferSortType.LEAGUE);
      });
    inject(OfferPlaceService)
      .getVisits()
      .subscribe(({ address, by }) => {
        const sort = this.left.get(address);
        this.left.delete(address);
        if (sort !== undefined && by === 'history') this.updateSort(sort);
      });
  }

  getSortAsValue(): OfferSortType {
    return this.sort.get();
  }

  updateSort(type: OfferSortType): void {
    this.sort.publish(type);
  }
}
