import { InjectionToken } from '@angular/core';

/**
 * Finds the page of a betting-shop terminal to which a link of the operator leads; undefined when the terminal
 * has no such page. Elsewhere this is null, and all links can be followed.
 */
export const TerminalPageToken = new InjectionToken<((link: string) => string | undefined) | null>(
  'terminal page',
  { factory: () => null },
);
