import { NavigationEnd, Router } from '@angular/router';
import { filter, takeWhile } from 'rxjs';
import { awaitedPart } from '../client-parts';
import { isPressing } from '../taps/press-answers';
import type { Overlay } from './close-on-back-key';

/** Closes an alert or dialog when the player leaves the page with this address, in whatever way. */
export function belongToPage(overlay: Overlay, address: string, router: Router): void {
  const watch = router.events
    .pipe(
      filter((event) => event instanceof NavigationEnd),
      takeWhile(() => isOnPage(router, address)),
    )
    .subscribe({ complete: () => void overlay.dismiss(undefined, 'backdrop') });
  void overlay.onDidDismiss().then(() => watch.unsubscribe());
}

/**
 * Address of the page on which the player presses something now. Ask for it before the first wait. None when nothing was
 * pressed, and none while a page opens, because the press may be meant for that one.
 */
export const pageOfPress = (router: Router): string | undefined =>
  isPressing() && !router.currentNavigation() ? router.url : undefined;

/** Loads code for what a press asks. Undefined when the player has gone to another page meanwhile. */
export async function partForPress<T>(router: Router, part: Promise<T>): Promise<T | undefined> {
  const page = pageOfPress(router);
  const loaded = await awaitedPart(part);
  return isOnPage(router, page) ? loaded : undefined;
}

/** False as soon as he is on his way to another page. Without an address, any page will do. */
export function isOnPage(router: Router, address: string | undefined): boolean {
  if (address === undefined) return true;
  const { finalUrl, extractedUrl } = router.currentNavigation() ?? {};
  return pathOf(String(finalUrl ?? extractedUrl ?? router.url)) === pathOf(address);
}

const pathOf = (address: string): string => address.split(/[?#]/)[0];
