import { TestBed } from '@angular/core/testing';
import { playOffer } from './offer-state.fixture';
import { OfferResetService } from './offer-reset.service';
import { OfferSortService, OfferSortType } from './offer-sort.service';

it.each([
  { by: 'sendResetOfferEvent', sort: OfferSortType.TIME },
  { by: 'resetOffer', sort: OfferSortType.LEAGUE },
] as const)('after $by the lists have the order $sort', ({ by, sort }) => {
  playOffer();
  const order = TestBed.inject(OfferSortService);
  order.updateSort(OfferSortType.TIME);
  TestBed.inject(OfferResetService)[by]();
  expect(order.getSortAsValue()).toBe(sort);
});
