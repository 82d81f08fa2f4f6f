import { inject, Injector } from '@angular/core';
import { CanActivateFn } from '@angular/router';
import { DomainService } from '../../platform/base/configuration/domain.service';
import { isOn } from '../../platform/base/configuration/settings';
import { AuthStateService } from '../../platform/base/session/auth-state.service';
import { UtilsService } from '../../shared/platform-checks/utils.service';

/** The app store can forbid casino games inside the iOS app. They then open in the phone's browser. */
export const IosExternalCasinoGuard: CanActivateFn = async (_route, { url }) => {
  const utilsService = inject(UtilsService);
  const opensOutside =
    isOn('iosExternalOpenning') && utilsService.isNative() && utilsService.isPlatformIos();
  if (!opensOutside) return true;
  const address = withSession(`${inject(DomainService).getOvix2Address()}${url.slice(1)}`);
  const injector = inject(Injector);
  const { InAppBrowserService } = await import('../../shared/links/in-app-browser.service');
  void injector.get(InAppBrowserService).openExternalLinkInDefaultBrowser(address);
  return false;
};

/**
 * The page that opens in the browser removes the session from the address, and asks the player before it
 * goes on with it.
 */
function withSession(address: string): string {
  const authStateService = inject(AuthStateService);
  if (!authStateService.isAuthenticated()) return address;
  const url = new URL(address);
  url.searchParams.set('token', authStateService.getToken());
  url.searchParams.set('utkn', authStateService.getUtkn());
  return url.href;
}
