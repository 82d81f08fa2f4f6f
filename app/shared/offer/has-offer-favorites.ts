import { inject } from '@angular/core';
import { isOn } from '../../platform/base/configuration/settings';
import { KioskHandlerService } from '../kiosk/kiosk-handler.service';

/** Terminals have no stars in the betting offer, and the operator can switch them off for all players. */
export function hasOfferFavorites(): boolean {
  return !inject(KioskHandlerService).isKioskMode() && !isOn('offerFavoritesDisabled');
}
