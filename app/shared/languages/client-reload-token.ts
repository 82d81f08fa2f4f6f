import { InjectionToken } from '@angular/core';

/** Starts the client again in the language just set: paths, configuration, names. The shell provides it. */
export const ClientReloadToken = new InjectionToken<() => void>('reload of the client');
