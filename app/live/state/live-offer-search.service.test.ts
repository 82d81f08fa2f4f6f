/*
 * Checks when a search text counts as valid and what ends a search. The chosen sport is a subject
 * that the tests drive, and fake timers take the place of waiting for typing to pause.
 */
import { TestBed } from '@angular/core/testing';
import { BehaviorSubject } from 'rxjs';
import { LiveOfferHelperService } from './live-offer-helper.service';
import { LiveOfferSearchService, LiveSearchDebounceTime } from './live-offer-search.service';

function createSearch() {
  const selectedSport = new BehaviorSubject('highlighted');
  const getSelectedSportAsObs = () => selectedSport;
  TestBed.configureTestingModule({
    providers: [{ provide: LiveOfferHelperService, useValue: { getSelectedSportAsObs } }],
  });
  const service = TestBed.inject(LiveOfferSearchService);
  // Moves the clock on by the full debounce time, so the text has settled before a test reads the
  // result.
  const search = (query: string, on = true) => {
    service.updateSearchQuery(query);
    service.updateSearchMode(on);
    vi.advanceTimersByTime(LiveSearchDebounceTime);
  };
  return { service, search, selectedSport };
}

describe('LiveOfferSearchService', () => {
  beforeEach(() => vi.useFakeTimers());
  afterEach(() => vi.useRealTimers());

  // Three characters are enough, spaces included, unless all are blank. A leading digit makes
  // shorter texts valid, but in " 1" the space comes first.
  it.each([
    { query: 'zve', valid: true },
    { query: 'zv', valid: false },
    { query: '1', valid: true },
    { query: '1z', valid: true },
    { query: ' 1', valid: false },
    { query: '  z', valid: true },
    { query: '   ', valid: false },
  ])('"$query" is searched for: $valid', ({ query, valid }) => {
    const { service, search } = createSearch();
    search(query);
    expect(service.isQueryValid()).toBe(valid);
  });

  // An empty text would be invalid, so true shows that the service still judges "zvezda".
  it('judges the last text that was searched for, not one typed while the search is off', () => {
    const { service, search } = createSearch();
    search('zvezda');
    search('', false);
    expect(service.isQueryValid()).toBe(true);
  });

  it('ends when another sport is chosen', () => {
    const { service, search, selectedSport } = createSearch();
    search('zvezda');
    expect(service.getSearchMode()).toBe(true);
    selectedSport.next('T');
    expect(service.getSearchMode()).toBe(false);
  });
});
