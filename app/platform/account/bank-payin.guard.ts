import { inject, InjectionToken } from '@angular/core';
import { CanActivateFn, Router } from '@angular/router';
import { BaseRoutes } from '../start-up/base-routes';
import { UserAccountPauseService } from './user-account-pause.service';
import { UserInfoService } from './user-info.service';

/** Tells the player why paying in is refused: the operator's words on a pause, none on a self-exclusion. */
export const PayinRefusalToken = new InjectionToken<(pause?: string) => void>('refused pay-in', {
  factory: () => () => undefined,
});

/** Players who took a break from playing cannot pay in; an unfinished registration is no obstacle. */
export const BankPayinGuard: CanActivateFn = async () => {
  const router = inject(Router);
  const tellRefusal = inject(PayinRefusalToken);
  const [player, pause] = await Promise.all([
    inject(UserInfoService).getIUserInfo(),
    inject(UserAccountPauseService).isAccountPaused(),
  ]);
  if (player && !player.selfExcluded && !pause?.isPaused) return true;
  if (player) tellRefusal(pause?.isPaused ? pause.message : undefined);
  // At the start and after a login there is no page to stay on.
  const hasPage = router.navigated && !router.url.startsWith(`/${BaseRoutes.LOGIN}`);
  return hasPage ? false : router.parseUrl(BaseRoutes.HOME);
};
