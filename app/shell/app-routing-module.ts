import { EnvironmentProviders, makeEnvironmentProviders } from '@angular/core';
import {
  provideRouter,
  RouteReuseStrategy,
  withDisabledInitialNavigation,
  withNavigationErrorHandler,
  withRouterConfig,
} from '@angular/router';
import { IonicRouteStrategy } from '@ionic/angular/ionic-route-strategy';
import { recoverPage } from './page-recovery';

/** The path table starts empty; start-up installs the real one and makes the first navigation. */
export const AppRoutingModule: EnvironmentProviders = makeEnvironmentProviders([
  provideRouter(
    [],
    withDisabledInitialNavigation(),
    withNavigationErrorHandler(recoverPage),
    withRouterConfig({ onSameUrlNavigation: 'reload' }),
  ),
  { provide: RouteReuseStrategy, useClass: IonicRouteStrategy },
]);
