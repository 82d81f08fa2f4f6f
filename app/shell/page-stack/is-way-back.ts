import type { Router } from '@angular/router';

/**
 * Whether the player came to the newest page by the browser's Back or Forward. The first page of a layout is made
 * after the navigation has ended.
 */
export const isWayBack = (router: Router): boolean =>
  (router.currentNavigation() ?? router.lastSuccessfulNavigation())?.trigger === 'popstate';
