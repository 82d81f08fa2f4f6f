import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { PreviousRouteService } from '../../platform/start-up/previous-route.service';
import { entryBefore } from './entry-before';

/** Goes one page back, but never out of the client. */
@Service()
export class WayBackService {
  private readonly router = inject(Router);
  private readonly navController = inject(NavController);
  private readonly previousRouteService = inject(PreviousRouteService);

  /** Goes back, or opens `pathWithoutHistory` when the visit began on this page. */
  goBack(pathWithoutHistory: string): void {
    if (this.hasPageBehind()) this.navController.back();
    else void this.navController.navigateBack(pathWithoutHistory);
  }

  /**
   * Leaves this page for good: the way back from `address` does not open it again. That is a step back when
   * `address` is the page before.
   */
  leaveFor(address: string): void {
    const before = entryBefore();
    if (before?.url === new URL(address, origin).href) before.open();
    else void this.router.navigateByUrl(address, { replaceUrl: true });
  }

  hasPageBehind(): boolean {
    // `canGoBack` is false where another site begins. Older browsers have no `navigation`.
    const { navigation } = window as Partial<Pick<Window, 'navigation'>>;
    if (navigation) return navigation.canGoBack;
    const { previousRouteService } = this;
    return previousRouteService.getPreviousUrl() !== previousRouteService.getCurrentUrl();
  }
}
