import { inject, Injector } from '@angular/core';
import { CanActivateFn, Router } from '@angular/router';
import { lastValueFrom } from 'rxjs';
import { HomePageHandlerService } from '../home-page/home-page-handler.service';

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
  }
  const startPage = homePageHandlerService.getRedirectRoute();
  return startPage === '' || router.parseUrl(startPage);
};
