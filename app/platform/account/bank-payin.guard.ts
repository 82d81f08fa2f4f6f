import { inject, InjectionToken } from '@angular/core';
import { CanActivateFn, Router } from '@angular/router';
import { BaseRoutes } from '../base/page/base-routes';
import { UserAccountPauseService } from './user-account-pause.service';
import { UserInfoService } from './user-info.service';

/**
 * Tells the player why he cannot pay in: with the operator's text when he has paused his account, without
 * one when he has excluded himself.
 */
export const PayinRefusalToken = new InjectionToken<(pause?: string) => void>('refused pay-in', {
  factory: () => () => undefined,
});

/**
 * Players who have paused their account or excluded themselves cannot pay in, and are told so. The
 * registration need not be finished.
 */
export async function mayPayIn(): Promise<boolean> {
  const tellRefusal = inject(PayinRefusalToken);
  const [player, pause] = await Promise.all([
    inject(UserInfoService).getIUserInfo(),
    inject(UserAccountPauseService).isAccountPaused(),
  ]);
  if (player && !player.selfExcluded && !pause?.isPaused) return true;
  if (player) tellRefusal(pause?.isPaused ? pause.message : undefined);
  return false;
}

export const BankPayinGuard: CanActivateFn = async () => {
  const router = inject(Router);
  if (await mayPayIn()) return true;
  // After the start or a login there is no page on which the player could stay.
  const hasPage = router.navigated && !router.url.startsWith(`/${BaseRoutes.LOGIN}`);
  return hasPage ? false : router.parseUrl(BaseRoutes.HOME);
};
