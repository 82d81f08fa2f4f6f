import { inject, Service } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { filter, Observable } from 'rxjs';
import { LoginHandlerService } from '../account/login/login-handler.service';
import { LiveEventsService } from '../platform/live/live-events.service';
import { GlobalConfig } from '../platform/start-up/global-config';
import { ImageService } from '../platform/start-up/image.service';
import { LocaleStateService } from '../platform/start-up/locale-state.service';
import { ParametersService } from '../platform/start-up/parameters.service';
import { useFirstLanguage } from '../platform/start-up/translate-loader';
import { WebsocketService } from '../platform/start-up/websocket.service';
import { StateValue } from '../platform/state-value';
import { HomePageHandlerService } from './home-page/home-page-handler.service';
import { BootstrapRouterService } from './paths/bootstrap-router.service';
import { showStartFailure } from './start-failure';

/** Brings the client up and keeps it current. */
@Service()
export class InitializerService {
  private readonly translateService = inject(TranslateService);
  private readonly localeStateService = inject(LocaleStateService);
  private readonly imageService = inject(ImageService);
  private readonly parametersService = inject(ParametersService);
  private readonly liveEventsService = inject(LiveEventsService);
  private readonly websocketService = inject(WebsocketService);
  private readonly bootstrapRouterService = inject(BootstrapRouterService);
  private readonly homePageHandlerService = inject(HomePageHandlerService);
  private readonly loginHandlerService = inject(LoginHandlerService);
  private readonly ready = new StateValue(false);

  initialize(): void {
    this.bootstrapRouterService.init();
    this.initializeApp()
      .then(() => this.ready.publish(true))
      .catch((error: unknown) => {
        console.error(error);
        showStartFailure();
      });
  }

  /** Emits true when the start pass has finished. */
  isReady(): Observable<boolean> {
    return this.ready.changes.pipe(filter(Boolean));
  }

  private async initializeApp(): Promise<void> {
    await this.initTranslation();
    this.loginHandlerService.init();
    this.imageService.setLogo('mobileDevice');
    this.liveEventsService.initializeLiveEventsConnection();
    this.websocketService.initializeWebSocketConnection(true);
    this.parametersService.initParametersUpdate();
    this.homePageHandlerService.init();
  }

  private async initTranslation(): Promise<void> {
    const fallback = GlobalConfig.icParams['defaultLanguage'];
    const stored = localStorage.getItem('lang');
    const language = stored && GlobalConfig.languages.includes(stored) ? stored : fallback;
    if (language !== stored) localStorage.setItem('lang', language);
    const spoken = await useFirstLanguage(this.translateService, [language, fallback]);
    this.localeStateService.setLocale(spoken);
    this.parametersService.setCcy();
    // The paths stand in the language that was hoped for.
    if (spoken !== language) this.bootstrapRouterService.reload(spoken);
  }
}
