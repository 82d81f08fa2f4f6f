import { Location } from '@angular/common';
import { inject } from '@angular/core';
import { CanActivateChildFn, RedirectCommand, Router } from '@angular/router';
import { GlobalConfig } from '../../platform/base/configuration/global-config';
import { LocaleStateService } from '../../platform/base/page/locale-state.service';
import { AppNavigationRoutes } from '../../shared/routes/app-navigation-routes';
import { linkPath } from '../../shared/routes/information-path';

/** State in the browser's history for the page about the restriction. It survives a reload. */
interface RestrictionState {
  /** The page that the visitor wanted. */
  wantedUrl?: string;
}

/**
 * While the operator restricts the access, every way leads to the page about it. Once he has lifted the
 * restriction, that page leads on to the one that the visitor wanted.
 */
export const RestrictAccessGuard: CanActivateChildFn = (_route, { url }) => {
  const router = inject(Router);
  const { RESTRICTED_ACCESS, HOME } = AppNavigationRoutes;
  const language = inject(LocaleStateService).getLocale();
  const refusal = router.parseUrl(linkPath(RESTRICTED_ACCESS, 'restricted-access', language));
  const isRefusal = url.split(/[?#]/)[0] === router.serializeUrl(refusal);
  if (isRefusal === Boolean(GlobalConfig.restrictAccess)) return true;
  if (isRefusal) {
    const { wantedUrl = HOME } = (inject(Location).getState() ?? {}) as RestrictionState;
    return router.parseUrl(wantedUrl);
  }
  const state: RestrictionState = { wantedUrl: url };
  return new RedirectCommand(refusal, { state });
};
