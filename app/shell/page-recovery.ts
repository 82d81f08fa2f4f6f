import { inject } from '@angular/core';
import { NavigationError, NavigationStart, RedirectCommand, Router } from '@angular/router';
import { defer, delayWhen, filter, of, takeUntil, timer } from 'rxjs';
import { isMissingScript, mostTries } from '../shared/client-parts';
import { AppNavigationRoutes } from '../shared/routes/app-navigation-routes';
import { ClientRenewalService } from './connection-notice/client-renewal.service';
import { MissingPartService } from './connection-notice/missing-part.service';
import { findNewerClient } from './served-client';
import { showStartFailure } from './start-failure';

const pauseMs = 3000;

/** The router's error code for an address that matches no path. */
const noMatch = 4002;

/**
 * Unknown addresses lead home. That includes addresses with brackets: the router reads them as several
 * pages side by side, which no path of this client has.
 */
export function recoverPage(failure: NavigationError): RedirectCommand | undefined {
  if (isMissingScript(failure.error)) fetchPage(failure);
  if ((failure.error as { code?: number }).code !== noMatch) return undefined;
  const home = inject(Router).parseUrl(AppNavigationRoutes.HOME);
  return new RedirectCommand(home, { replaceUrl: true });
}

/**
 * The scripts of a page did not arrive. While there is no connection, the page is tried again
 * until it opens or the player goes elsewhere. When the operator has published a newer client,
 * that one is loaded, once.
 */
function fetchPage({ error, url }: NavigationError): void {
  const router = inject(Router);
  const missingPartService = inject(MissingPartService);
  const clientRenewalService = inject(ClientRenewalService);
  const tries = Number(router.currentNavigation()?.extras.info ?? 1);
  const elsewhere = router.events.pipe(filter((event) => event instanceof NavigationStart));
  defer(findNewerClient)
    .pipe(
      delayWhen((newerClient) => (newerClient === null ? timer(pauseMs) : of(true))),
      takeUntil(elsewhere),
    )
    .subscribe((newerClient) => {
      if (newerClient && clientRenewalService.renew(newerClient, url)) return;
      if (newerClient === null) void router.navigateByUrl(url);
      else if (tries < mostTries) void router.navigateByUrl(url, { info: tries + 1 });
      else if (router.lastSuccessfulNavigation()) void missingPartService.tell(error, url);
      else giveUpStart(url);
    });
}

function giveUpStart(url: string): void {
  // The router has reset the address. With the wanted one back, a reload tries this page again.
  history.replaceState(history.state, '', url);
  showStartFailure();
}
