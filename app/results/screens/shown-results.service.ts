import { computed, inject, Service } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { ResultMatch } from '../../platform/results/result-match';
import { ResultsHelperService, ResultsSort } from '../state/results-helper.service';

/** The state of the results in the form in which the templates of the page read it. */
@Service()
export class ShownResultsService {
  private readonly resultsHelperService = inject(ResultsHelperService);

  readonly results = toSignal(this.resultsHelperService.getResultsMapObs());
  readonly sport = toSignal(this.resultsHelperService.getSelectedSportAsObs());
  readonly filter = toSignal(this.resultsHelperService.getResultsSortAsObservable());
  readonly isLoading = toSignal(this.resultsHelperService.getLoadingAsObs());
  readonly isSearching = toSignal(this.resultsHelperService.getSearchModeAsObservable());
  readonly sort = toSignal(this.resultsHelperService.getSortAsObs());

  readonly isLive = computed(() => this.filter() === ResultsSort.LIVE);
  readonly isFavorites = computed(() => this.filter() === ResultsSort.FAV);
  /** The matches of the selected sport. */
  readonly matches = computed<ResultMatch[]>(() => this.results()?.get(this.sport() ?? '') ?? []);
}
