import { inject } from '@angular/core';
import { CanActivateFn, Router } from '@angular/router';
import { BaseRoutes } from '../start-up/base-routes';
import { UserAccountPauseService } from './user-account-pause.service';
import { UserInfoService } from './user-info.service';

/** Players who took a break from playing cannot pay in; an unfinished registration is no obstacle. */
export const BankPayinGuard: CanActivateFn = async () => {
  const router = inject(Router);
  const [player, pause] = await Promise.all([
    inject(UserInfoService).getIUserInfo(),
    inject(UserAccountPauseService).isAccountPaused(),
  ]);
  const mayPayIn = player && !player.selfExcluded && !pause?.isPaused;
  return mayPayIn || router.parseUrl(BaseRoutes.HOME);
};
