import { Component, computed, inject, input } from '@angular/core';
import { TranslationsService } from '../../../platform/start-up/translations.service';
import {
  HighlightListType,
  PrematchHighlightsService,
} from '../../state/prematch-highlights.service';
import { GroupCaptionsComponent } from '../match-lists/group-captions.component';
import { GroupSelectsComponent } from '../match-lists/group-selects.component';

/** The sport of a list of highlights, its market groups and what their odds mean. */
@Component({
  selector: 'tq-highlights-bet-pick-group-desk',
  template: `
    @if (sport(); as sport) {
      <h3 id="highlights-match-sports-name">
        <i [class]="'sport-' + sport" aria-hidden="true"></i>
        <span class="ellipsis">{{ translationsService.getSportName(sport) }}</span>
      </h3>
      <tq-group-selects
        [groups]="list().getAllBpgs()"
        [selected]="list().getSelectedBpgs()"
        (selectedChange)="list().updateSelectedBpgs($event)"
      />
      <tq-group-captions [groups]="list().getSelectedBpgs()" [sport]="sport" />
    }
  `,
  host: { class: 'offer-grid list-head list-head--captions' },
  imports: [GroupCaptionsComponent, GroupSelectsComponent],
})
export class HighlightsBetPickGroupDeskComponent {
  private readonly prematchHighlightsService = inject(PrematchHighlightsService);
  protected readonly translationsService = inject(TranslationsService);

  readonly componentType = input.required<HighlightListType>();

  protected readonly list = computed(() =>
    this.prematchHighlightsService.getList(this.componentType()),
  );
  protected readonly sport = computed(() => this.list().getSelectedSport());
}
