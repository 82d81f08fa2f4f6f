import { Component, computed, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { TranslationsService } from '../../../platform/start-up/translations.service';
import { NotLoadedComponent } from '../../../shared/not-loaded/not-loaded.component';
import { ResultsHelperService } from '../../state/results-helper.service';
import { ShownResultsService } from '../shown-results.service';

/** Stands above the matches while they load, and when there are none or the request has failed. */
@Component({
  selector: 'tq-results-notices',
  templateUrl: './results-notices.component.html',
  styleUrl: './results-notices.component.css',
  imports: [NotLoadedComponent, TranslatePipe],
})
export class ResultsNoticesComponent {
  private readonly translationsService = inject(TranslationsService);
  protected readonly resultsHelperService = inject(ResultsHelperService);
  protected readonly shown = inject(ShownResultsService);

  protected readonly waitingRows = Array(12);
  protected readonly isEmpty = computed(
    () => this.shown.results() !== undefined && this.shown.matches().length === 0,
  );
  protected readonly otherSports = computed(() =>
    [...(this.shown.results() ?? [])].map(([id, { length }]) => ({
      id,
      name: this.translationsService.getShortName(id) || id,
      count: length,
    })),
  );
}
