import { inject } from '@angular/core';
import { CanActivateFn, Router } from '@angular/router';
import { HomePageHandlerService } from '../home-page/home-page-handler.service';

/**
 * Players start on the page that they chose; visitors see the home page. The link of an activation
 * mail leads here too.
 */
export const HomeRedirectGuard: CanActivateFn = ({ queryParamMap }) => {
  const router = inject(Router);
  const homePageHandlerService = inject(HomePageHandlerService);
  const [id, em] = ['id', 'em'].map((name) => queryParamMap.get(name));

  if (id && em) homePageHandlerService.activateAccount(id, em);
  else if (!homePageHandlerService.isAuthenticated()) return true;
  const startPage = homePageHandlerService.getRedirectRoute();
  return startPage === '' || router.parseUrl(startPage);
};
