import { EnvironmentProviders, makeEnvironmentProviders } from '@angular/core';
import {
  provideRouter,
  RouteReuseStrategy,
  withDisabledInitialNavigation,
  withRouterConfig,
} from '@angular/router';
import { IonicRouteStrategy } from '@ionic/angular/ionic-route-strategy';

/** The path table starts empty; start-up installs the real one and makes the first navigation. */
export const AppRoutingModule: EnvironmentProviders = makeEnvironmentProviders([
  provideRouter(
    [],
    withDisabledInitialNavigation(),
    withRouterConfig({ onSameUrlNavigation: 'reload' }),
  ),
  { provide: RouteReuseStrategy, useClass: IonicRouteStrategy },
]);
