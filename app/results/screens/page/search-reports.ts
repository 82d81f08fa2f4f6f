import { computed, inject } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { debounceTime, EMPTY, filter, map, startWith, switchMap } from 'rxjs';
import { LocalAnalyticsService } from '../../../shared/analytics/local-analytics.service';
import { ResultsAddressService } from '../../state/results-address.service';
import { ResultsHelperService } from '../../state/results-helper.service';

/** Reports each search with the number of its results in the selected sport, and each result that is opened. */
export function reportSearches(typingPauseMs: number): void {
  const analytics = inject(LocalAnalyticsService);
  const results = inject(ResultsHelperService);
  const address = inject(ResultsAddressService);
  // The phone keeps this page under others, from which matches are opened as well.
  const opened = analytics
    .getClickedSearchDataChangeSubjectAsObservable()
    .pipe(filter(() => address.isOpen()));

  const searches = computed(() => ({
    term: results.getSearchTermAsValue(),
    sport: results.getSelectedSportAsValue(),
  }));
  toObservable(searches)
    .pipe(
      debounceTime(typingPauseMs),
      switchMap(({ term, sport }) =>
        term
          ? opened.pipe(
              startWith(''),
              map((match) => ({ term, sport, match })),
            )
          : EMPTY,
      ),
      takeUntilDestroyed(),
    )
    .subscribe(({ term, sport, match }) => {
      const found = results.getResultsMapAsValue()?.get(sport ?? '') ?? [];
      analytics.sendClickedSearchDataChange(found.length, term, 'results', match);
    });
}
