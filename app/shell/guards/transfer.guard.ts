import { inject } from '@angular/core';
import { CanActivateFn, Router } from '@angular/router';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import { AppNavigationRoutes } from '../../shared/routes/app-navigation-routes';

/** On the desktop, the player sends money to a friend on the page of payouts. */
export const TransferGuard: CanActivateFn = () =>
  inject(ViewTypeService).isViewTypeMobile() ||
  inject(Router).parseUrl(AppNavigationRoutes.BANK_PAYOUT);
