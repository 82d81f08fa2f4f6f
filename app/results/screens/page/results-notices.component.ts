/*
 * Derives from the state of the results what the notices need: whether a search is on, whether
 * matches remain, and which sports have some. The values are computed signals over
 * ResultsHelperService, so they follow the day, sport, sort and search term without any call from
 * outside. The only action, showAll, changes the sort there, and the values follow.
 */
import { Component, computed, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { TranslationsService } from '../../../platform/start-up/translations.service';
import { NotLoadedComponent } from '../../../shared/not-loaded/not-loaded.component';
import { DayResultsService } from '../../state/day-results.service';
import { ResultsHelperService, ResultsSort } from '../../state/results-helper.service';

/** Stands above the matches while they load, and when there are none or the request has failed. */
@Component({
  selector: 'tq-results-notices',
  templateUrl: './results-notices.component.html',
  styleUrl: './results-notices.component.css',
  imports: [NotLoadedComponent, TranslatePipe],
})
export class ResultsNoticesComponent {
  private readonly translationsService = inject(TranslationsService);
  protected readonly dayResultsService = inject(DayResultsService);
  protected readonly resultsHelperService = inject(ResultsHelperService);

  /**
   * Twelve empty slots, there only to be looped over.
   */
  protected readonly waitingRows = Array(12);
  protected readonly results = computed(() => this.resultsHelperService.getShownResults());
  protected readonly isSearching = computed(
    () => this.resultsHelperService.getSearchTermAsValue() !== '',
  );
  protected readonly isEmpty = computed(() => this.resultsHelperService.getMatches().length === 0);
  /** Matches of the sport that are not live. */
  protected readonly hidden = computed(() => {
    // Without a selected sport the lookup uses an empty key instead of failing.
    const sport = this.resultsHelperService.getSelectedSportAsValue() ?? '';
    const ofDay = this.resultsHelperService.getResultsMapAsValue()?.get(sport);
    // A number only under the live filter; undefined otherwise, and also while the map or the
    // sport's entry is absent.
    return this.resultsHelperService.isLive() ? ofDay?.length : undefined;
  });
  /**
   * Empty while there are no results yet. A sport without a short name is shown by its id.
   */
  protected readonly otherSports = computed(() =>
    [...(this.results() ?? [])].map(([id, { length }]) => ({
      id,
      name: this.translationsService.getShortName(id) || id,
      count: length,
    })),
  );

  protected showAll(): void {
    void this.resultsHelperService.updateResultsSort(ResultsSort.ALL);
  }
}
