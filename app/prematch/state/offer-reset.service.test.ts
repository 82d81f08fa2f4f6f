/*
 * Sends resets through the service and looks at what the listening services do with them. A reset
 * from the terminal leaves the chosen order alone, while one from the header returns to the order
 * by league. The last test goes through the real router and browser history, because there the
 * order depends on how the player comes back to the list.
 */
import { Location } from '@angular/common';
import { TestBed } from '@angular/core/testing';
import { NavigationEnd, Router } from '@angular/router';
import { filter, firstValueFrom } from 'rxjs';
import { OfferSortType } from '../../shared/offer/offer-sort-type';
import { playOffer } from '../../shared/offer/offer-state.fixture';
import { FavoritesHelperService } from './favorites-helper.service';
import { OfferResetService } from './offer-reset.service';
import { PrematchOfferSearchService } from './prematch-offer-search.service';
import { SortChoiceService } from './sort-choice.service';

const { LEAGUE, TIME } = OfferSortType;

/** A list that the player has sorted by kick-off. */
async function sortedList() {
  const { open } = playOffer();
  // Without this listener the router would not follow `Location.back()`, and `goBack` would wait
  // in vain.
  TestBed.inject(Router).setUpLocationChangeListener();
  await open('s/s');
  const choice = TestBed.inject(SortChoiceService);
  choice.updateSort(TIME);
  return { open, choice, reset: TestBed.inject(OfferResetService) };
}

it.each([
  { by: 'sendResetOfferEvent', sort: TIME },
  { by: 'resetOffer', sort: LEAGUE },
] as const)('after $by the lists have the order $sort', async ({ by, sort }) => {
  const { choice, reset } = await sortedList();
  reset[by]();
  expect(choice.getSortAsValue()).toBe(sort);
});

it('a reset closes search results and favourites, and empties the search box', () => {
  playOffer();
  // Resets come from a plain Subject, which repeats nothing to late subscribers. So the services
  // that listen are created before the reset is sent.
  const search = TestBed.inject(PrematchOfferSearchService);
  const favorites = TestBed.inject(FavoritesHelperService);
  const emptied = vi.fn();
  search.getAbandonedAsObs().subscribe(emptied);
  search.updateShowSearchResult(true);
  favorites.updatePrematchFavoritesToggled(true);
  TestBed.inject(OfferResetService).sendResetOfferEvent();
  expect([search.getShowSearchResult(), favorites.areShown()]).toEqual([false, false]);
  expect(emptied).toHaveBeenCalledOnce();
});

it('Back to a list that was left through the header shows its old order, a link does not', async () => {
  const { open, choice, reset } = await sortedList();
  const goBack = async () => {
    const { events } = TestBed.inject(Router);
    // The router's events are not replayed either, so the wait for the end begins before the step
    // back.
    const end = firstValueFrom(events.pipe(filter((event) => event instanceof NavigationEnd)));
    TestBed.inject(Location).back();
    expect((await end).url).toBe('/locale/offer/s/s');
  };
  reset.resetOffer();
  await open('/locale/casino');
  await goBack();
  expect(choice.getSortAsValue()).toBe(TIME);

  reset.resetOffer();
  await open('/locale/casino');
  await open('s/s');
  // One more page gives Back a place to return from. It then reaches the entry that the link to
  // `s/s` has made, not the one from before the reset, so the order stays by league.
  await open('s/s/-/1');
  await goBack();
  expect(choice.getSortAsValue()).toBe(LEAGUE);
});
