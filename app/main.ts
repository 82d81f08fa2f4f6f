import { bootstrapApplication } from '@angular/platform-browser';
import { loadConfiguration } from './platform/start-up/configuration';
import { GlobalConfig } from './platform/start-up/global-config';
import { PlatformStorage } from './platform/start-up/platform-storage';
import { readTheme, showTheme } from './platform/start-up/theme';
import { AppModule } from './shell/app-module';
import { Environment } from './shell/environment';
import { RootComponent } from './shell/root/root.component';
import { registerLocales } from './shell/locales';
import { showStartFailure } from './shell/start-failure';
import scrollbars from './styles/scrollbars.css' with { loader: 'text' };

showTheme(readTheme(new PlatformStorage()));
registerLocales();
GlobalConfig.baseUrl = '';
GlobalConfig.scrollCustomStyle = scrollbars;

if (Environment.production && !ngDevMode) console.log = () => undefined;

// The root module's providers and the first constructors read the configuration.
loadConfiguration(Environment.OVIX_ADDRESS)
  .then(() => bootstrapApplication(RootComponent, AppModule))
  .catch((error: unknown) => {
    console.error(error);
    showStartFailure();
  });
