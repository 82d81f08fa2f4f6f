import { Component, effect, inject, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { afterFirstScreen, firstScreenStands } from '../../../shared/after-first-screen';
import { HighlightedSportKey } from '../../../shared/highlighted-sport-key';
import { NamedPlaceComponent } from '../../../shared/named-place.component';
import { ListRenewalService } from '../../../shared/offer/list-renewal.service';
import { PromotedLeaguesService } from '../../state/promoted-leagues.service';
import { MatchesSliderComponent } from '../matches-slider/matches-slider.component';
import { OfferPage } from '../offer-page/offer-page';
import { OfferPageFrameComponent } from '../offer-page/offer-page-frame.component';
import { PromoGroupsContainerComponent } from '../promo-groups/promo-groups-container.component';
import { DesktopHighlightsComponent } from './desktop-highlights.component';
import { TopLeaguesContainerComponent } from './top-leagues-container.component';
import { UpcomingMatchesComponent } from './upcoming-matches.component';

/** The start page of the offer, with the highlights of all sports. */
@Component({
  selector: 'tq-offer-highlighted',
  templateUrl: './offer-highlighted.component.html',
  styleUrl: './offer-highlighted.component.css',
  providers: [ListRenewalService],
  imports: [
    DesktopHighlightsComponent,
    MatchesSliderComponent,
    NamedPlaceComponent,
    OfferPageFrameComponent,
    PromoGroupsContainerComponent,
    TopLeaguesContainerComponent,
    TranslatePipe,
    UpcomingMatchesComponent,
  ],
})
export class OfferHighlightedComponent extends OfferPage {
  protected readonly HighlightedSportKey = HighlightedSportKey;
  protected readonly promoTags = inject(PromotedLeaguesService).getPromoTags();
  protected readonly firstScreenStands = firstScreenStands;
  protected readonly isFirstScreenDone = signal(false);

  constructor() {
    super();
    const { topLeagues } = inject(PromotedLeaguesService);
    const leagues = effect(() => {
      if (!topLeagues.get()) return;
      leagues.destroy();
      afterFirstScreen(() => this.isFirstScreenDone.set(true));
    });
  }
}
