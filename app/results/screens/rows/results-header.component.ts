import { Component, computed, inject, ViewEncapsulation } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { TranslationsService } from '../../../platform/start-up/translations.service';
import { ResultsHelperService } from '../../state/results-helper.service';
import { getScoreCaptions } from '../scores/scoreboard-of-sport';

/** The sport of a list of results, and the captions of its columns. */
@Component({
  selector: 'tq-results-header',
  template: `
    @if (sport(); as sport) {
      <h2>
        <i [class]="'sport-' + sport" aria-hidden="true"></i>
        <span class="ellipsis">{{ translationsService.getSportName(sport) }}</span>
      </h2>
      <span class="score-captions">
        @for (caption of captions(); track caption) {
          <span>{{ caption }}</span>
        }
      </span>
      <span class="result-status">{{ 'nx_results.status' | translate }}</span>
    }
  `,
  styleUrls: [
    '../../../shared/odds/match-lists.css',
    './result-rows.css',
    './results-header.component.css',
  ],
  encapsulation: ViewEncapsulation.None,
  host: { class: 'list-head results-grid' },
  imports: [TranslatePipe],
})
export class ResultsHeaderComponent {
  private readonly resultsHelperService = inject(ResultsHelperService);
  protected readonly translationsService = inject(TranslationsService);

  protected readonly sport = computed(() => this.resultsHelperService.getSelectedSportAsValue());
  protected readonly captions = computed(() => getScoreCaptions(this.sport() ?? ''));
}
