import { inject, Injector, runInInjectionContext } from '@angular/core';
import { Router, UrlTree } from '@angular/router';
import { filter } from 'rxjs';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import { MobileViewGuard } from '../../platform/start-up/mobile-view.guard';
import { deepestRoute } from '../../shared/routes/deepest-route';
import { TransferGuard } from './transfer.guard';

/** Guards of the pages that exist only on the phone. */
const phoneGuards = [MobileViewGuard, TransferGuard];

/**
 * A player who widens his window, or turns his tablet, gets what the desktop opens at the same address. The
 * router asks the guards only when a page is opened, so they are asked again here.
 */
export function leavePhonePages(): void {
  const injector = inject(Injector);
  const router = inject(Router);
  inject(ViewTypeService)
    .getViewTypeAsObservable()
    // Whoever fills a form keeps his page, and what he has typed.
    .pipe(filter(() => !document.activeElement?.closest('form')))
    .subscribe(() => {
      const route = deepestRoute(router);
      const guard = phoneGuards.find((one) => route.routeConfig?.canActivate?.includes(one));
      const { snapshot } = router.routerState;
      const answer = guard && runInInjectionContext(injector, () => guard(route, snapshot));
      if (answer instanceof UrlTree) void router.navigateByUrl(answer, { replaceUrl: true });
    });
}
