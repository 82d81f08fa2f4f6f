import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { combineLatest, debounceTime, filter } from 'rxjs';
import { LocalAnalyticsService } from '../../../shared/analytics/local-analytics.service';
import { ResultsHelperService } from '../../state/results-helper.service';

/** Reports each search and how many matches of the selected sport it has found. */
export function reportSearches(typingPauseMs: number): void {
  const analytics = inject(LocalAnalyticsService);
  const results = inject(ResultsHelperService);
  combineLatest([
    results.getSearchTermAsObservable(),
    results.getSelectedSportAsObs(),
    results.getSearchModeAsObservable(),
  ])
    .pipe(
      debounceTime(typingPauseMs),
      filter(([term, , isSearching]) => isSearching && term !== ''),
      takeUntilDestroyed(),
    )
    .subscribe(([term, sport]) => {
      const found = results.getResultsMapAsValue()?.get(sport ?? '') ?? [];
      analytics.sendClickedSearchDataChange(found.length, term, 'results');
    });
}
