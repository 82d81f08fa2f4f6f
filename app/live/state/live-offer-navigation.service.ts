import { inject, Service } from '@angular/core';
import { Location } from '@angular/common';
import { OfferNavService } from '../../prematch/state/offer-nav.service';
import { HighlightedSportKey } from '../../shared/highlighted-sport-key';
import { LiveOfferHelperService } from './live-offer-helper.service';

/** Leads from one list of the live offer to another. */
@Service()
export class LiveOfferNavigationService {
  private readonly location = inject(Location);
  private readonly offerNavService = inject(OfferNavService);
  private readonly liveOfferHelperService = inject(LiveOfferHelperService);

  /**
   * The open page stays and shows the other sport. The address names that sport, for a reload
   * and for the back button.
   */
  openSport(sport: string): void {
    if (sport === this.liveOfferHelperService.getSelectedSport()) return;
    this.liveOfferHelperService.updateSelectedSport(sport);
    const path =
      sport === HighlightedSportKey
        ? this.offerNavService.navigateToLiveOffer()
        : this.offerNavService.openLiveOfferSport(sport);
    this.location.go(path, '', { state: 'live' });
  }
}
