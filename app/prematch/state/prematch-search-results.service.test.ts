/*
 * Checks how typed text becomes requests, answers and one analytics report. Fake timers control
 * the pause after typing, and the operator's answers are given by hand. The tests type through the
 * same service that the search box writes to, and read the outcome from
 * PrematchSearchResultsService, which has to be injected before the typing starts.
 */
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { SearchService } from '../../platform/offer/search.service';
import { LocalAnalyticsService } from '../../shared/analytics/local-analytics.service';
import { match, OfferRequests, playOffer } from '../../shared/offer/offer-state.fixture';
import { PrematchOfferSearchService } from './prematch-offer-search.service';
import { PrematchSearchResultsService } from './prematch-search-results.service';

/** Sends search texts as the search box does. */
function playSearch() {
  const operator = new OfferRequests();
  const told = vi.fn();
  // The spread copies own properties only. As the prototype, the original service still supplies
  // the rest, while the spy above takes precedence.
  const service = { ...operator.service, emitSearchDataChangeSubject: told };
  Object.setPrototypeOf(service, operator.service);
  playOffer('DESKTOP', [{ provide: SearchService, useValue: service }]);
  const box = TestBed.inject(PrematchOfferSearchService);
  const results = TestBed.inject(PrematchSearchResultsService);
  // The default pause equals the waiting time of the service, so one call is just long enough to
  // send a search.
  const type = async (text: string, pause = 500) => {
    box.updateSearchTerm(text);
    // Results open from three characters on, so "pa" never reaches the operator.
    box.updateShowSearchResult(text.length > 2);
    await vi.advanceTimersByTimeAsync(pause);
  };
  // The search term is the second argument, after the language.
  const terms = () => operator.sent.map(({ args }) => args[1]);
  return { operator, told, box, results, type, terms };
}

describe('PrematchSearchResultsService', () => {
  beforeEach(() => vi.useFakeTimers());
  afterEach(() => vi.useRealTimers());

  it('searches once the player has stopped typing, and shows only the newest answer', async () => {
    const { operator, results, type, terms } = playSearch();
    await type('pa');
    await type('par', 300);
    await type('part');
    // "par" rested for 300 ms of the 500 needed, then "part" took its place.
    expect(terms()).toEqual(['part']);
    await type('parti');
    expect(terms()).toEqual(['part', 'parti']);
    // The new term has dropped the unanswered request for "part", so a late answer to it could not
    // appear.
    expect(operator.sent[0].answers.observed).toBe(false);
    expect(results.getMatches()).toBeUndefined();
    operator.answerMatches([match(1, 12)]);
    expect(results.getMatches()).toHaveLength(1);
  });

  it('can try again after a failure, and goes on with the next term', async () => {
    vi.spyOn(console, 'error').mockReturnValue();
    const { operator, results, type, terms } = playSearch();
    await type('par');
    operator.fail();
    expect([results.hasFailed(), results.getMatches()]).toEqual([true, undefined]);
    // The same term is sent again, although an unchanged term would otherwise be skipped.
    results.tryAgain();
    expect(results.hasFailed()).toBe(false);
    operator.fail();
    await type('part');
    // An answer without a list of matches means that nothing was found, which is different from
    // undefined.
    operator.answer({});
    expect(results.getMatches()).toEqual([]);
    expect(terms()).toEqual(['par', 'par', 'part']);
  });

  it('reports an opened result, once', async () => {
    const { operator, told, type } = playSearch();
    const open = (name: string) =>
      TestBed.inject(LocalAnalyticsService).emitClickedSearchDataChangeSubject(name);
    await type('par');
    operator.answerMatches([match(1, 12), match(2, 12)]);
    open('Partizan- Čukarički');
    // The page of a match hides the results, so the click that follows is not reported.
    await TestBed.inject(Router).navigateByUrl('/locale/offer/s/S/-/12/special/a-v-b/1');
    open('Vojvodina- Radnik');
    expect(told.mock.calls.flat()).toEqual([
      {
        numOfSearchResults: 2,
        searchQuery: 'par',
        searchType: 'betting',
        searchResultSelected: 'Partizan- Čukarički',
      },
    ]);
  });
});
