import { NavigationEnd, Router } from '@angular/router';
import { filter, takeWhile } from 'rxjs';

/**
 * Closes an alert or dialog when the player leaves the page with this address, in whatever way. Returns false when
 * he has left it already.
 */
export function belongToPage(
  overlay: HTMLIonAlertElement | HTMLIonModalElement,
  address: string,
  router: Router,
): boolean {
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

export const isOnPage = ({ url }: Router, address: string): boolean =>
  pathOf(url) === pathOf(address);

const pathOf = (address: string): string => address.split('?')[0];
