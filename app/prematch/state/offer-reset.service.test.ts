import { TestBed } from '@angular/core/testing';
import { FavoritesHelperService } from './favorites-helper.service';
import { match, playOffer } from './offer-state.fixture';
import { OfferResetService } from './offer-reset.service';
import { OfferSortService, OfferSortType } from './offer-sort.service';
import { PrematchDisplayService } from './prematch-display.service';
import { PrematchOfferSearchService } from './prematch-offer-search.service';

describe('OfferResetService', () => {
  it.each([
    { by: 'sendResetOfferEvent', sort: OfferSortType.TIME },
    { by: 'resetOffer', sort: OfferSortType.LEAGUE },
  ] as const)('takes the offer back to its beginning with $by', ({ by, sort }) => {
    const { matches } = playOffer();
    const display = TestBed.inject(PrematchDisplayService);
    const favorites = TestBed.inject(FavoritesHelperService);
    const search = TestBed.inject(PrematchOfferSearchService);
    const order = TestBed.inject(OfferSortService);
    display.loadOfferForSport('S');
    matches.answerMatches([match(1, 12)]);
    favorites.updatePrematchFavoritesToggled(true);
    search.updateSearchTerm('zvezda');
    search.updateShowSearchResult(true);
    order.updateSort(OfferSortType.TIME);

    TestBed.inject(OfferResetService)[by]();

    expect(display.getMatchesForDisplay()).toBeUndefined();
    expect(display.getDisplayedLeagues()).toEqual([]);
    expect(favorites.getPrematchFavoritesToggled()).toBe(false);
    expect(search.getShowSearchResult()).toBe(false);
    expect(search.getSearchTerm()).toBe('zvezda');
    expect(order.getSortAsValue()).toBe(sort);
  });
});
