import { Component, computed, inject, input, ViewEncapsulation } from '@angular/core';
import { HighlightedSportKey } from '../../../shared/highlighted-sport-key';
import { SportChipsComponent } from '../../../shared/sport-chips/sport-chips.component';
import { LiveMatchesService } from '../../state/live-matches.service';
import { LiveOfferHelperService } from '../../state/live-offer-helper.service';
import { LiveOfferNavigationService } from '../../state/live-offer-navigation.service';

/** The sports of the running matches, with the number of each. */
@Component({
  selector: 'tq-sports-slide-filter',
  template: `
    <tq-sport-chips
      [class.sport-rail]="isRail()"
      [sports]="liveMatchesService.getSports()"
      [selected]="selected()"
      [showCountForMatches]="true"
      (selectedChange)="liveOfferNavigationService.openSport($event)"
    />
  `,
  styleUrl: './sport-rail.css',
  // The buttons belong to the strip.
  encapsulation: ViewEncapsulation.None,
  imports: [SportChipsComponent],
})
export class LiveSportsComponent {
  protected readonly liveMatchesService = inject(LiveMatchesService);
  protected readonly liveOfferHelperService = inject(LiveOfferHelperService);
  protected readonly liveOfferNavigationService = inject(LiveOfferNavigationService);

  /** Shows a narrow column in place of the strip. */
  readonly isRail = input(false);

  /** The favourites of all sports are a list of their own, beside the highlights. */
  protected readonly selected = computed(() => {
    const sport = this.liveOfferHelperService.getSelectedSport() ?? HighlightedSportKey;
    const isAllFavorites = this.liveOfferHelperService.getFavorites();
    return isAllFavorites && sport === HighlightedSportKey ? '' : sport;
  });
}
