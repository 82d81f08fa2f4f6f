import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { overrideConfiguration } from '../../platform/base/configuration/configuration';
import { GlobalConfig } from '../../platform/base/configuration/global-config';
import { LocaleStateService } from '../../platform/base/page/locale-state.service';
import { getRouteTranslations } from '../../platform/base/page/route-words';
import { UtilsService } from '../../shared/platform-checks/utils.service';
import { AppNavigationRoutes } from '../../shared/routes/app-navigation-routes';

/**
 * Shows only the page about it where the operator restricts the access. Apps are never restricted: the app
 * stores already decide who can install them.
 */
export function followRestriction(): void {
  if (inject(UtilsService).isNative()) {
    overrideConfiguration(GlobalConfig, 'restrictAccess', false);
    overrideConfiguration(GlobalConfig, 'restrictAccessURL', null);
  }
  if (!GlobalConfig.restrictAccess) return;
  const word = getRouteTranslations(inject(LocaleStateService).getLocale())['restricted-access'];
  const path = AppNavigationRoutes.RESTRICTED_ACCESS.replace('${link}', () => word);
  // In place of the address that was opened: going back would lead past the restriction.
  void inject(Router).navigateByUrl(path, { replaceUrl: true });
}
