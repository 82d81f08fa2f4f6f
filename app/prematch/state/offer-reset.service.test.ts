import { TestBed } from '@angular/core/testing';
import { OfferSortType } from '../../shared/offer/offer-sort-type';
import { playOffer } from '../../shared/offer/offer-state.fixture';
import { OfferResetService } from './offer-reset.service';
import { SortChoiceService } from './sort-choice.service';

it.each([
  { by: 'sendResetOfferEvent', sort: OfferSortType.TIME },
  { by: 'resetOffer', sort: OfferSortType.LEAGUE },
] as const)('after $by the lists have the order $sort', ({ by, sort }) => {
  playOffer();
  const choice = TestBed.inject(SortChoiceService);
  choice.updateSort(OfferSortType.TIME);
  TestBed.inject(OfferResetService)[by]();
  expect(choice.getSortAsValue()).toBe(sort);
});
