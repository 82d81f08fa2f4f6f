import { inject, Injector } from '@angular/core';
import { CanActivateFn, Router } from '@angular/router';
import { from, lastValueFrom } from 'rxjs';
import { UserInfoService } from '../../platform/account/user-info.service';
import { answeredInTime } from '../../platform/base/answered-in-time';
import { AuthStateService } from '../../platform/base/auth-state.service';
import { HomePageHandlerService } from '../home-page/home-page-handler.service';

const patienceSeconds = 2;

/**
 * Players start on the page that they chose; visitors see the home page. The link of an activation
 * mail leads here too.
 */
export const HomeRedirectGuard: CanActivateFn = async ({ queryParamMap }) => {
  const router = inject(Router);
  const injector = inject(Injector);
  const homePageHandlerService = inject(HomePageHandlerService);
  const [id, em] = ['id', 'em'].map((name) => queryParamMap.get(name));

  if (id && em) {
    const isLoggedIn = !(await lastValueFrom(homePageHandlerService.activateAccount(id, em)));
    // Only for the new player. Somebody who was logged in before has decided about push messages already.
    if (isLoggedIn) {
      const { offerPushMessages } = await import('./push-consents');
      await offerPushMessages(injector);
    }
  } else if (!homePageHandlerService.isAuthenticated()) {
    return true;
  } else if (injector.get(AuthStateService).isTakenOver) {
    // Waits for the player's start page, which this browser does not know yet.
    const player = injector.get(UserInfoService).getIUserInfo();
    await lastValueFrom(answeredInTime(from(player), patienceSeconds)).catch(() => undefined);
  }
  const startPage = homePageHandlerService.getRedirectRoute();
  return startPage === '' || router.parseUrl(startPage);
};
