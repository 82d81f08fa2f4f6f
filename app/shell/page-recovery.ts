import { inject } from '@angular/core';
import { NavigationError, NavigationStart, Router } from '@angular/router';
import { defer, filter, map, of, switchMap, takeUntil, timer } from 'rxjs';
import { showStartFailure } from './start-failure';

/** Each browser has words of its own for a script that did not arrive. */
const missingScript = /dynamically imported module|importing a module script/i;
const pauseMs = 3000;
/** A client that was loaded just now would only load itself again and again. */
const freshMs = 30_000;

/**
 * The scripts of a page did not arrive. Without a connection the page is tried again until it opens
 * or the player goes elsewhere; an operator who answers has a newer client, which is loaded.
 */
export function recoverPage({ url, error }: NavigationError): void {
  if (!missingScript.test(String(error))) return;
  const router = inject(Router);
  const elsewhere = router.events.pipe(filter((event) => event instanceof NavigationStart));
  defer(operatorAnswers)
    .pipe(
      switchMap((answers) => (answers ? of(true) : timer(pauseMs).pipe(map(() => false)))),
      takeUntil(elsewhere),
    )
    .subscribe((answers) => {
      if (!answers) void router.navigateByUrl(url);
      else if (performance.now() > freshMs) location.assign(url);
      else showStartFailure();
    });
}

/** Asks with HEAD, which no cache on the device answers. */
async function operatorAnswers(): Promise<boolean> {
  try {
    return (await fetch('/', { method: 'HEAD' })).ok;
  } catch {
    // No connection is an answer too.
    return false;
  }
}
