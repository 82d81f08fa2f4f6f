import { InjectionToken } from '@angular/core';

/**
 * Reloads everything that depends on the language: paths, configuration, names. The shell provides it.
 */
export const ClientReloadToken = new InjectionToken<() => void>('reload of the client');
