import {
  EnvironmentProviders,
  provideAppInitializer,
  makeEnvironmentProviders,
} from '@angular/core';
import { AngularDelegate, ConfigToken } from '@ionic/angular/common';
import { initialize } from '@ionic/core/components';
import { defineKitIconsAfterCleaning } from '../shared/markup/kit-icons';

const kitConfig = {
  mode: 'ios',
  swipeBackEnabled: false,
  // Dialogs get their values as inputs, signals included.
  useSetInputAPI: true,
  animated: !matchMedia('(prefers-reduced-motion: reduce)').matches,
} as const;

/**
 * The mobile screen kit. Its own provider function would also bring the dialogs into the first
 * download; they come with the first dialog instead.
 */
export function provideScreenKit(): EnvironmentProviders {
  return makeEnvironmentProviders([
    { provide: ConfigToken, useValue: kitConfig },
    AngularDelegate,
    provideAppInitializer(() => {
      document.documentElement.classList.add('ion-ce');
      initialize(kitConfig);
      defineKitIconsAfterCleaning();
    }),
  ]);
}
