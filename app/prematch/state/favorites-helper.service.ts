import { inject, Service } from '@angular/core';
import { StateValue } from '../../platform/base/state-value';
import { OfferResetService } from './offer-reset.service';

/** Whether the prematch pages show the player's favourite matches in place of their offer. */
@Service()
export class FavoritesHelperService {
  private readonly favoritesToggled = new StateValue(false);

  constructor() {
    inject(OfferResetService)
      .getResetOfferEvent()
      .subscribe(() => this.updatePrematchFavoritesToggled(false));
  }

  getPrematchFavoritesToggled(): boolean {
    return this.favoritesToggled.get();
  }

  updatePrematchFavoritesToggled(toggled: boolean): void {
    if (toggled !== this.favoritesToggled.get()) this.favoritesToggled.publish(toggled);
  }
}
