import { Component, inject, input } from '@angular/core';
import { TranslationsService } from '../../../platform/start-up/translations.service';
import { BetPickGroupsFilterDeskComponent } from './bet-pick-groups-filter-desk.component';

/**
 * The sport of a match list and the market groups in its columns. It stays at the top
 * while the list scrolls.
 */
@Component({
  selector: 'tq-list-head',
  template: `
    <h1>
      <i [class]="'sport-' + sport()" aria-hidden="true"></i>
      <span class="ellipsis">{{ translationsService.getSportName(sport()) }}</span>
    </h1>
    <tq-bet-pick-groups-filter-desk />
  `,
  host: { class: 'list-head offer-grid', '[class]': "'sport-bck-' + sport()" },
  imports: [BetPickGroupsFilterDeskComponent],
})
export class ListHeadComponent {
  protected readonly translationsService = inject(TranslationsService);

  readonly sport = input.required<string>();
}
