/*
 * Opens the home page through Ionic's navigation controller, with the direction that the caller
 * names.
 */
import { inject, Service } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { HomeNavigation } from '../platform/base/page/home-navigation';
import { AppNavigationRoutes } from '../shared/routes/app-navigation-routes';

@Service()
export class HomeNavigationService implements HomeNavigation {
  private readonly navController = inject(NavController);

  goHome(kind: 'back' | 'forward' | 'root'): Promise<boolean> {
    const { HOME } = AppNavigationRoutes;
    // This opens the address of the home page with the animation of going back. It does not step
    // through the history, so it needs no earlier page.
    if (kind === 'back') return this.navController.navigateBack(HOME);
    if (kind === 'forward') return this.navController.navigateForward(HOME);
    // As the root, the home page replaces the pages that Ionic keeps in the stack, so there is
    // none to swipe back to.
    return this.navController.navigateRoot(HOME);
  }
}
