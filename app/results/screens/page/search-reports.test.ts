/*
 * Runs reportSearches with a pause of 500 ms outside a component and records what reaches
 * SearchService. The routes matter, because opened matches count only while the results page is
 * the open address. Fake timers stand in for the pause in typing.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { SearchService } from '../../../platform/offer/search.service';
import { providePlatform } from '../../../platform/platform.fixture';
import { LocalAnalyticsService } from '../../../shared/analytics/local-analytics.service';
import { ResultSearchesService } from '../../state/result-searches.service';
import { reportSearches } from './search-reports';

it('reports a search and the matches opened from it, but none that another page opens', async () => {
  TestBed.configureTestingModule({
    providers: [
      providePlatform(),
      provideRouter([
        { path: 'results', children: [], data: { origin: 'RESULTS' } },
        { path: 'live', children: [] },
      ]),
    ],
  });
  const router = TestBed.inject(Router);
  await router.navigateByUrl('/results');
  vi.useFakeTimers();
  const searches = TestBed.inject(ResultSearchesService);
  const analytics = TestBed.inject(LocalAnalyticsService);
  const report = vi.spyOn(TestBed.inject(SearchService), 'emitSearchDataChangeSubject');
  TestBed.runInInjectionContext(() => reportSearches(500));

  // No search is on yet, so nothing listens to opened matches and this one is dropped.
  analytics.emitClickedSearchDataChangeSubject('before the search');
  searches.search('results', 'zve');
  searches.search('results', 'zvez');
  // Lets the effect behind the observable pass on the term. Both searches came before it, so it
  // sees only the last one, and the pause starts from there.
  TestBed.tick();
  await vi.advanceTimersByTimeAsync(500);
  analytics.emitClickedSearchDataChangeSubject('Zvezda-Partizan');
  vi.useRealTimers();
  await router.navigateByUrl('/live');
  // The search term is still set, but the address is no longer that of the results, so this match
  // is not reported.
  analytics.emitClickedSearchDataChangeSubject('Sloga-Vihor');

  // The first entry is the search itself, with no match selected; the second is the match opened
  // from it.
  expect(
    report.mock.calls.map(([{ searchQuery, searchResultSelected }]) => [
      searchQuery,
      searchResultSelected,
    ]),
  ).toEqual([
    ['zvez', ''],
    ['zvez', 'Zvezda-Partizan'],
  ]);
});
