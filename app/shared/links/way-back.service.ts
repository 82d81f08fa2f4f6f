import { inject, Service } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { PreviousRouteService } from '../../platform/start-up/previous-route.service';

/** Takes the player one step back, never out of the client. */
@Service()
export class WayBackService {
  private readonly navController = inject(NavController);
  private readonly previousRouteService = inject(PreviousRouteService);

  /** A page that was opened by its address has nothing of the client behind it: there the path comes next. */
  goBack(pathWithoutHistory: string): void {
    if (this.hasPageBehind()) this.navController.back();
    else void this.navController.navigateBack(pathWithoutHistory);
  }

  private hasPageBehind(): boolean {
    // The browser's own list ends where another site begins. Older browsers have none.
    const { navigation } = window as Partial<Pick<Window, 'navigation'>>;
    if (navigation) return navigation.canGoBack;
    const { previousRouteService } = this;
    return previousRouteService.getPreviousUrl() !== previousRouteService.getCurrentUrl();
  }
}
