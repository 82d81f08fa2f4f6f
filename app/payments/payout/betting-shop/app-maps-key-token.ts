import { InjectionToken } from '@angular/core';

/** The key for the maps provider that is built into our apps. Without one the configuration's key holds. */
export const AppMapsKeyToken = new InjectionToken<string | null>('maps key of the apps', {
  factory: () => null,
});
