import { Component, inject, input } from '@angular/core';
import { HighlightedSportKey } from '../../../shared/highlighted-sport-key';
import { LiveMatchesService } from '../../state/live-matches.service';
import { LiveOfferHelperService } from '../../state/live-offer-helper.service';
import { LiveOfferNavigationService } from '../../state/live-offer-navigation.service';
import { SportChipsComponent } from './sport-chips.component';

/** The sports of the running matches, with the number of each. */
@Component({
  selector: 'tq-live-sports',
  template: `
    <tq-sport-chips
      [sports]="liveMatchesService.getSports()"
      [selected]="liveOfferHelperService.getSelectedSport() ?? HighlightedSportKey"
      [isRail]="isRail()"
      (selectedChange)="liveOfferNavigationService.openSport($event)"
    />
  `,
  imports: [SportChipsComponent],
})
export class LiveSportsComponent {
  protected readonly liveMatchesService = inject(LiveMatchesService);
  protected readonly liveOfferHelperService = inject(LiveOfferHelperService);
  protected readonly liveOfferNavigationService = inject(LiveOfferNavigationService);

  readonly isRail = input(false);

  protected readonly HighlightedSportKey = HighlightedSportKey;
}
