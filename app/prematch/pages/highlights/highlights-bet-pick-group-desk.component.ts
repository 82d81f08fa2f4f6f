import { Component, inject, input } from '@angular/core';
import { TranslationsService } from '../../../platform/start-up/translations.service';
import type { HighlightList } from '../../state/highlight-list';
import { GroupCaptionsComponent } from '../../../shared/odds/group-captions.component';
import { GroupSelectsComponent } from '../../../shared/odds/group-selects.component';

/**
 * The header of a list of highlights on the desktop: its sport, the market groups and
 * the captions of the odds.
 */
@Component({
  selector: 'tq-highlights-bet-pick-group-desk',
  template: `
    @if (sport(); as sport) {
      <h3 id="highlights-match-sports-name">
        <i [class]="'sport-' + sport" aria-hidden="true"></i>
        <span class="ellipsis">{{ translationsService.getSportName(sport) }}</span>
      </h3>
      <tq-group-selects
        [groups]="list().getAllBpgs(sport)"
        [selected]="list().getSelectedBpgs(sport)"
        (selectedChange)="list().updateSelectedBpgs(sport, $event)"
      />
      <tq-group-captions [groups]="list().getSelectedBpgs(sport)" [sport]="sport" />
    }
  `,
  host: {
    class: 'offer-grid list-head list-head--captions',
    '[class]': "'sport-bck-' + sport()",
  },
  imports: [GroupCaptionsComponent, GroupSelectsComponent],
})
export class HighlightsBetPickGroupDeskComponent {
  protected readonly translationsService = inject(TranslationsService);

  readonly list = input.required<HighlightList>();
  readonly sport = input.required<string | undefined>();
}
