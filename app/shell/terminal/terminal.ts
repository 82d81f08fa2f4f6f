import {
  EnvironmentProviders,
  inject,
  Injector,
  provideAppInitializer,
  Provider,
} from '@angular/core';
import { Routes } from '@angular/router';
import { defer } from 'rxjs';
import { whenFirstScreenStands } from '../../shared/after-first-screen';
import { KioskHandlerService } from '../../shared/kiosk/kiosk-handler.service';
import { TerminalPageToken } from '../../shared/kiosk/terminal-page-token';
import { PageHeaderToken } from '../../shared/page-base/page-header.component';
import { InitializerService } from '../initializer.service';
import { PathTableToken } from '../paths/bootstrap-router.service';
import { HostMessagesService } from './host-messages.service';
import { kioskPathTable } from './kiosk-path-table';
import { terminalPageFinder } from './terminal-page-finder';

/** What makes the client that of a betting-shop terminal. Loaded there only. */
export const terminalProviders: (Provider | EnvironmentProviders)[] = [
  { provide: PathTableToken, useValue: kioskPathTable },
  { provide: TerminalPageToken, useFactory: terminalPageFinder },
  // The host draws the bar above the client, so pages have no header, not even on a small screen.
  { provide: PageHeaderToken, useValue: { bar: null, navigation: null, notices: null } },
  provideAppInitializer(() => {
    const injector = inject(Injector);
    // The start-up service must not exist before the terminal's settings are written.
    const ready = defer(() => injector.get(InitializerService).isReady());
    inject(KioskHandlerService).bootstrapKioskMode(ready);
    inject(HostMessagesService);
    whenFirstScreenStands().subscribe(() => {
      // What does not load now is loaded when the customer opens its page.
      loadPages(kioskPathTable()).catch(() => undefined);
    });
    // The browser's back button can bring a page back as it was left, with the slip of the last customer.
    addEventListener('pageshow', ({ persisted }) => persisted && location.reload());
  }),
];

/** Loads the code of all pages, one after the other, so that no tap on the host's bar has to wait for it. */
async function loadPages(routes: Routes): Promise<void> {
  for (const { loadComponent, children = [] } of routes) {
    await loadComponent?.();
    await loadPages(children);
  }
}
