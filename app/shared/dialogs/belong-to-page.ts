import { NavigationEnd, Router } from '@angular/router';
import { filter, takeWhile } from 'rxjs';
import { isPressing } from '../taps/meant-presses';
import type { Overlay } from './close-on-back-key';

/**
 * Closes an alert or dialog when the player leaves the page with this address, in whatever way. Returns false when
 * he has left it already.
 */
export function belongToPage(overlay: Overlay, address: string, router: Router): boolean {
  if (!isOnPage(router, address)) return false;
  const watch = router.events
    .pipe(
      filter((event) => event instanceof NavigationEnd),
      takeWhile(() => isOnPage(router, address)),
    )
    .subscribe({ complete: () => void overlay.dismiss(undefined, 'backdrop') });
  void overlay.onDidDismiss().then(() => watch.unsubscribe());
  return true;
}

/**
 * Address of the page on which the player presses something now. None when it comes by itself, and none while a page
 * opens, because it may be meant for that one.
 */
export const pageOfPress = (router: Router): string | undefined =>
  isPressing() && !router.currentNavigation() ? router.url : undefined;

/** False as soon as he is on his way to another page. Without an address, any page will do. */
export function isOnPage(router: Router, address: string | undefined): boolean {
  if (address === undefined) return true;
  const { finalUrl, extractedUrl } = router.currentNavigation() ?? {};
  return pathOf(String(finalUrl ?? extractedUrl ?? router.url)) === pathOf(address);
}

const pathOf = (address: string): string => address.split('?')[0];
