import { InjectionToken } from '@angular/core';

export interface HomeNavigation {
  /** Opens the start page as if going back or forward, or in place of all open pages. */
  goHome(kind: 'back' | 'forward' | 'root'): Promise<boolean>;
}

/** Leads the player home. The shell provides it, because it knows the pages. */
export const HomeNavigationToken = new InjectionToken<HomeNavigation>('way home');
