import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { LiveHighlightedMatchesScrollService } from '../live/state/live-highlighted-matches-scroll.service';
import {
  LiveOfferSearchService,
  LiveSearchDebounceTime,
} from '../live/state/live-offer-search.service';
import { SearchService as OperatorSearch } from '../platform/offer/search.service';
import { TranslationsService } from '../platform/start-up/translations.service';
import { PrematchOfferSearchService } from '../prematch/state/prematch-offer-search.service';
import { MatchSearchesToken, SearchArea } from '../shared/search/match-searches';
import { SearchComponent } from '../shared/search/search.component';
import { MatchSearchesService } from './match-searches.service';

type Area = Exclude<SearchArea, 'results'>;

/** The latest search text of each area, and whether its search is on. */
function followSearches(): Record<Area, { term?: string; isOn?: boolean }> {
  const live = TestBed.inject(LiveOfferSearchService);
  const prematch = TestBed.inject(PrematchOfferSearchService);
  const found: ReturnType<typeof followSearches> = {
    offer: {
      get isOn() {
        return live.getSearchMode();
      },
    },
    prematch: {},
  };
  live.getSearchedQueryAsObs().subscribe((term) => (found.offer.term = term));
  prematch.getSearchTermAsObs().subscribe((term) => (found.prematch.term = term));
  prematch.getShowSearchResultAsObs().subscribe((isOn) => (found.prematch.isOn = isOn));
  return found;
}

async function openBox(service: Area) {
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: TranslationsService, useValue: {} },
      { provide: OperatorSearch, useValue: {} },
      { provide: MatchSearchesToken, useExisting: MatchSearchesService },
    ],
  });
  const fixture = TestBed.createComponent(SearchComponent);
  const toggled: boolean[] = [];
  fixture.componentInstance.toggle.subscribe((open) => toggled.push(open));
  fixture.componentRef.setInput('service', service);
  await vi.advanceTimersByTimeAsync(100);
  const element = fixture.nativeElement as HTMLElement;
  const press = (id: string) => element.querySelector<HTMLElement>(id)?.click();
  press('#search-btn');
  return {
    toggled,
    press,
    field: element.querySelector('input') as HTMLInputElement,
    type(text: string) {
      this.field.value = text;
      this.field.dispatchEvent(new Event('input'));
    },
  };
}

describe('the search box', () => {
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  it.each<Area>(['offer', 'prematch'])(
    'searches in "%s" alone, from the third letter on',
    async (service) => {
      const box = await openBox(service);
      const { [service]: search, ...others } = followSearches();

      box.type('abc');
      vi.advanceTimersByTime(99);
      expect(search.isOn).toBe(false);
      vi.advanceTimersByTime(1);
      expect(search.isOn).toBe(true);
      vi.advanceTimersByTime(LiveSearchDebounceTime);
      expect(search).toEqual({ term: 'abc', isOn: true });
      expect(Object.values(others)).toEqual([{ term: '', isOn: false }]);

      box.type('ab');
      vi.advanceTimersByTime(100);
      expect(search, 'the term stays').toEqual({ term: 'abc', isOn: false });
    },
  );

  it('closes empty, by hand and on request, and ends the search', async () => {
    const box = await openBox('prematch');
    const { prematch } = followSearches();
    expect(document.activeElement).toBe(box.field);
    for (const close of [
      () => box.press('#search-close-btn'),
      () => TestBed.inject(LiveHighlightedMatchesScrollService).updateToggleSearchMode(false),
    ]) {
      box.type('zvezda');
      vi.advanceTimersByTime(100);
      expect(prematch.isOn).toBe(true);

      close();
      expect(prematch.isOn).toBe(false);
      expect(box.toggled.at(-1)).toBe(false);
      box.press('#search-btn');
      expect(box.field.value).toBe('');
    }
    expect(box.toggled[0], 'a page learns that its new box is closed').toBe(false);
  });
});
