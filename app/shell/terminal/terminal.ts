import { EnvironmentProviders, inject, provideAppInitializer, Provider } from '@angular/core';
import { Routes } from '@angular/router';
import { switchMap } from 'rxjs';
import { GlobalConfig } from '../../platform/base/configuration/global-config';
import { whenFirstScreenStands } from '../../shared/after-first-screen';
import { latePart } from '../../shared/client-parts';
import { KioskHandlerService } from '../../shared/kiosk/kiosk-handler.service';
import { TerminalPageToken } from '../../shared/kiosk/terminal-page-token';
import { PathTableToken } from '../paths/bootstrap-router.service';
import { whenFirstPageDrawn } from '../root/first-page';
import { HostMessagesService } from './host-messages.service';
import { kioskPathTable } from './kiosk-path-table';
import { terminalPageFinder } from './terminal-page-finder';

/** What makes the client that of a betting-shop terminal. Loaded there only. */
export const terminalProviders: (Provider | EnvironmentProviders)[] = [
  { provide: PathTableToken, useValue: kioskPathTable },
  { provide: TerminalPageToken, useFactory: terminalPageFinder },
  provideAppInitializer(() => {
    if (GlobalConfig.restrictAccess && window.parent === window) return showRestriction();
    // The host then takes its waiting screen away, so the customer sees the odds at once, unless they are slow.
    const ready = whenFirstPageDrawn().pipe(switchMap(whenFirstScreenStands));
    inject(KioskHandlerService).bootstrapKioskMode(ready);
    inject(HostMessagesService);
    whenFirstScreenStands()
      .pipe(switchMap(() => latePart(loadAhead)))
      .subscribe();
    // The browser's back button can bring a page back as it was left, with the slip of the last customer.
    addEventListener('pageshow', ({ persisted }) => persisted && location.reload());
    return undefined;
  }),
];

/**
 * Without a host around it, this is no terminal but a visitor's browser. The client for visitors tells him that access
 * is restricted. Nothing is drawn before it opens.
 */
function showRestriction(): Promise<void> {
  location.replace(location.pathname.replace(/kiosk.*/, ''));
  return new Promise(() => undefined);
}

/**
 * Parts of the frames that appear by themselves. Without the operator, Angular would ask for them once and
 * then leave their place empty until the next customer.
 */
const frameParts = [
  () => import('../layouts/ticket-column.component'),
  () => import('../../live/pages/media/live-media-panel.component'),
  () => import('../../results/screens/tree/results-list-tree.component'),
  () => import('../../live/pages/tree/live-sport-tree.component'),
  () => import('../../live/pages/sports/live-sports.component'),
  () => import('../../live/pages/sports/live-upcoming-sport-tree.component'),
  () => import('../../live/pages/search/live-searched-matches.component'),
  () => import('../../prematch/pages/search/prematch-search-results.component'),
];

/** Loads the code of all pages, one after the other, so that no tap on the host's bar has to wait for it. */
async function loadAhead(): Promise<void> {
  for (const load of frameParts) await load();
  await loadPages(kioskPathTable());
}

async function loadPages(routes: Routes): Promise<void> {
  for (const { loadComponent, children = [] } of routes) {
    await loadComponent?.();
    await loadPages(children);
  }
}
