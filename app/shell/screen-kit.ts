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
  // Lets the kit set the inputs of a dialog's component, also those that are signals.
  useSetInputAPI: true,
  animated: !matchMedia('(prefers-reduced-motion: reduce)').matches,
} as const;

/**
 * Sets up the screen kit (Ionic). Its own provider function would also put the code of dialogs into the
 * first download; here that code is loaded with the first dialog.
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
