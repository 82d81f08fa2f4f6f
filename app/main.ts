import { inject, mergeApplicationConfig, provideAppInitializer } from '@angular/core';
import { bootstrapApplication } from '@angular/platform-browser';
import { loadConfiguration } from './platform/base/configuration/configuration';
import { GlobalConfig } from './platform/base/configuration/global-config';
import { isTerminalPage } from './platform/base/page/terminal-page';
import { reportFault } from './platform/base/requests/report-fault';
import { isHandedBack } from './platform/base/session/hand-back';
import { PlatformStorage } from './platform/base/storage/platform-storage';
import { readTheme, showTheme } from './platform/start-up/theme';
import { awaitFirstScreen } from './shared/after-first-screen';
import { nextTask } from './shared/next-task';
import { AppModule } from './shell/app-module';
import { createDomainService, Environment } from './shell/environment';
import { InitializerService } from './shell/initializer.service';
import { RootComponent } from './shell/root/root.component';
import { showStartFailure } from './shell/start-failure';
import scrollbars from './styles/scrollbars.css' with { loader: 'text' };

showTheme(readTheme(new PlatformStorage()));
GlobalConfig.baseUrl = '';
// The page has the same styles. Comments in them would be part of this script, so they stand here. A bar shows only
// while the pointer is over its area: otherwise three columns would show three bars. Firefox knows only the words in
// `@supports`, which in other browsers would replace the design above them.
GlobalConfig.scrollCustomStyle = scrollbars;

if (Environment.production && !ngDevMode) console.log = () => undefined;

/**
 * Prepares the start in steps before the root screen begins. In one piece, a slow phone would stand still for
 * a fifth of a second.
 */
async function startInSteps(): Promise<void> {
  inject(InitializerService);
  await nextTask();
}

async function start(): Promise<void> {
  // Waits until this file has run once. Developer tools look up which script sent a
  // request; for a request sent earlier they read the whole file again, and every
  // measured start looks slower than it is.
  await Promise.resolve();
  // The root module's providers and the first constructors read the configuration.
  await loadConfiguration(createDomainService().getAddress());
  // Plain letters and letters with marks (č, š) are in two font files. This loads both now, not only when
  // the first text is drawn.
  void document.fonts.load('1em SorvanSans', 'aš');
  awaitFirstScreen();
  const terminal = isTerminalPage
    ? (await import('./shell/terminal/terminal')).terminalProviders
    : [];
  await bootstrapApplication(
    RootComponent,
    // The terminal comes first: its mode must be on before the services start.
    mergeApplicationConfig(AppModule, {
      providers: [...terminal, provideAppInitializer(startInSteps)],
    }),
  );
}

if (!isHandedBack()) {
  start().catch((error: unknown) => {
    console.error(error);
    reportFault(error);
    showStartFailure();
  });
}
