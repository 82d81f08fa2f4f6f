import { inject, InjectionToken, Service } from '@angular/core';
import {
  NavigationCancel,
  NavigationCancellationCode,
  NavigationEnd,
  Router,
  Routes,
} from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { first, take } from 'rxjs';
import { isNotFalse, textOf } from '../../platform/base/configuration/settings';
import { RouterService } from '../../platform/start-up/router.service';
import { AppNavigationRoutes, AppRouteMap } from '../../shared/routes/app-navigation-routes';
import { fullPathTable } from './full-path-table';

/** Makes the path table of this client. A betting-shop terminal provides its own. */
export const PathTableToken = new InjectionToken<() => Routes>('path table', {
  factory: () => fullPathTable,
});

/** Installs the path table at start and again for a new language. */
@Service()
export class BootstrapRouterService {
  private readonly router = inject(Router);
  private readonly navController = inject(NavController);
  private readonly routerService = inject(RouterService);
  private readonly pathTable = inject(PathTableToken);

  init(): void {
    this.routerService.setupRouter(this.getRoutes(), AppNavigationRoutes, AppRouteMap);
    this.leaveRefusedStart();
    if (this.isHomePath()) this.replaceAddress(AppNavigationRoutes.HOME);
    else this.router.initialNavigation();
  }

  /** Installs the path table of a language, then opens the target, whose address it translates, or the home page. */
  reload(locale: string, target?: string): void {
    this.routerService
      .getRouterSetupFinishedObservable()
      .pipe(take(1))
      .subscribe(() => {
        // Starts a new stack: the open pages have addresses that the new table does not know.
        this.navController.setDirection('root');
        this.replaceAddress(target ?? AppNavigationRoutes.HOME);
      });
    this.routerService.setupRouter(this.getRoutes(), AppNavigationRoutes, AppRouteMap, locale);
  }

  isHomePath(): boolean {
    const [path, base] = [location.pathname, textOf('baseHref')].map((text) =>
      text.replace(/^\/+|\/+$/g, ''),
    );
    return path === '' || path === base;
  }

  getRoutes(): Routes {
    const table = this.pathTable();
    return isNotFalse('showLanguageInURL')
      ? [{ path: '', pathMatch: 'full', redirectTo: 'locale' }, ...table]
      : table;
  }

  /**
   * When a guard refuses the very first page, nothing else would open and the client would stay blank.
   */
  private leaveRefusedStart(): void {
    this.router.events
      .pipe(
        first(
          (event) =>
            event instanceof NavigationEnd ||
            (event instanceof NavigationCancel &&
              event.code === NavigationCancellationCode.GuardRejected),
        ),
      )
      .subscribe((event) => {
        if (event instanceof NavigationCancel) this.replaceAddress(AppNavigationRoutes.HOME);
      });
  }

  private replaceAddress(path: string): void {
    void this.router.navigateByUrl(path, { replaceUrl: true });
  }
}
