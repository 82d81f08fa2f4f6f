import { Component, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { TranslationsService } from '../../../platform/start-up/translations.service';
import { HighlightedSportKey } from '../../../shared/highlighted-sport-key';
import { HorizontalScrollDirective } from '../../../shared/scrolling/horizontal-scroll.directive';
import { LiveMatchesService } from '../../state/live-matches.service';
import { LiveOfferNavigationService } from '../../state/live-offer-navigation.service';
import { LiveOfferHelperService } from '../../state/live-offer-helper.service';

/** The sports of the live offer with their matches: a strip on the phone, a rail on the desktop. */
@Component({
  selector: 'tq-live-sports',
  templateUrl: './live-sports.component.html',
  styleUrls: ['../../../shared/sport-chips.css', './live-sports.component.css'],
  host: { '[class.rail]': 'isRail()' },
  imports: [HorizontalScrollDirective, TranslatePipe],
})
export class LiveSportsComponent {
  private readonly translationsService = inject(TranslationsService);
  private readonly liveOfferNavigationService = inject(LiveOfferNavigationService);
  protected readonly liveMatchesService = inject(LiveMatchesService);
  protected readonly liveOfferHelperService = inject(LiveOfferHelperService);

  readonly isRail = input(false);

  protected readonly HighlightedSportKey = HighlightedSportKey;

  protected getShortSportName(sport: string): string {
    return this.translationsService.getShortName(sport) || sport;
  }

  protected choose(sport: string): void {
    this.liveOfferNavigationService.openSport(sport);
  }
}
