import { Component, computed, inject, ViewEncapsulation } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { filter } from 'rxjs';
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
  protected readonly translationsService = inject(TranslationsService);

  /** Keeps the last sport while none is selected. */
  protected readonly sport = toSignal(
    inject(ResultsHelperService).getSelectedSportAsObs().pipe(filter(Boolean)),
  );
  protected readonly captions = computed(() => getScoreCaptions(this.sport() ?? ''));
}
