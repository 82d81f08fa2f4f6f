import { Location } from '@angular/common';
import { inject, Injector, Service } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import {
  catchError,
  defer,
  filter,
  merge,
  Observable,
  of,
  skip,
  Subject,
  Subscription,
  switchMap,
  tap,
} from 'rxjs';
import { AuthService } from '../platform/account/auth.service';
import { BalanceReadsService } from '../platform/account/balance-reads.service';
import { LoginService } from '../platform/account/login.service';
import { overrideConfiguration } from '../platform/base/configuration/configuration';
import { GlobalConfig } from '../platform/base/configuration/global-config';
import { ParametersService } from '../platform/base/configuration/parameters.service';
import { WebsocketService } from '../platform/base/feed/websocket.service';
import { defaultLanguage, LocaleStateService } from '../platform/base/page/locale-state.service';
import { ViewTypeService } from '../platform/base/page/view-type.service';
import { operatorIsBack, retryUntilAnswered } from '../platform/base/requests/retry-pause';
import { StateValue } from '../platform/base/state/state-value';
import { ImageService } from '../platform/content/image.service';
import { LiveMessageProcessorService } from '../platform/live/live-message-processor.service';
import { BetPickService } from '../platform/offer/bet-pick.service';
import { AppLoadService } from '../platform/start-up/app-load.service';
import { FaceService } from '../platform/start-up/face.service';
import { SiteInfoMessageService } from '../platform/start-up/site-info-message.service';
import { useFirstLanguage } from '../platform/start-up/translate-loader';
import { TranslationsService } from '../platform/start-up/translations.service';
import { whenFirstScreenStands } from '../shared/after-first-screen';
import { latePart } from '../shared/client-parts';
import { KioskHandlerService } from '../shared/kiosk/kiosk-handler.service';
import { nextTask } from '../shared/next-task';
import { UtilsService } from '../shared/platform-checks/utils.service';
import { LoginHandlerService } from '../shared/player/login-handler.service';
import { TicketHandlerService } from '../ticket/handler/ticket-handler.service';
import { FeedsService } from './feeds.service';
import { HomePageHandlerService } from './home-page/home-page-handler.service';
import { renewLostPictures } from './lost-pictures';
import { BootstrapRouterService } from './paths/bootstrap-router.service';
import { showStartFailure } from './start-failure';
import { BootstrapLobbyService } from './toolbar/bootstrap-lobby.service';
import { BootstrapToolbarService } from './toolbar/bootstrap-toolbar.service';
import { clearWebViewCache } from './web-view-cache';

/** Each client waits a random time up to this before it loads new texts, so that not all ask at once. */
const translationsSpreadMs = 300_000;

/**
 * Starts the client and keeps it current. It loads its data again whenever another player or another
 * language comes; when such reloads follow closely, only the last one counts.
 */
@Service()
export class InitializerService {
  private readonly injector = inject(Injector);
  private readonly location = inject(Location);
  private readonly translateService = inject(TranslateService);
  private readonly appLoadService = inject(AppLoadService);
  private readonly localeStateService = inject(LocaleStateService);
  private readonly parametersService = inject(ParametersService);
  private readonly viewTypeService = inject(ViewTypeService);
  private readonly faceService = inject(FaceService);
  private readonly imageService = inject(ImageService);
  private readonly translationsService = inject(TranslationsService);
  private readonly siteInfoMessageService = inject(SiteInfoMessageService);
  private readonly balanceReadsService = inject(BalanceReadsService);
  private readonly betPickService = inject(BetPickService);
  private readonly feedsService = inject(FeedsService);
  private readonly websocketService = inject(WebsocketService);
  private readonly utilsService = inject(UtilsService);
  private readonly loginHandlerService = inject(LoginHandlerService);
  private readonly ticketHandlerService = inject(TicketHandlerService);
  private readonly bootstrapRouterService = inject(BootstrapRouterService);
  private readonly homePageHandlerService = inject(HomePageHandlerService);
  private readonly bootstrapToolbarService = inject(BootstrapToolbarService);
  private readonly bootstrapLobbyService = inject(BootstrapLobbyService);

  private readonly isKiosk = inject(KioskHandlerService).isKioskMode();
  private readonly ready = new StateValue(false);
  private readonly passes = new Subject<void>();
  private configuredLanguage: string | undefined;
  private surroundings = Subscription.EMPTY;

  constructor() {
    clearWebViewCache();
    this.followPasses();
    const loginService = inject(LoginService);
    merge(
      inject(AuthService).getReloadSubject(),
      loginService.authProcessFinishedObservable(),
      loginService.logoutProcessFinishedObservable(),
      inject(LiveMessageProcessorService).getReloadSubject(),
    ).subscribe(() => this.reloadApp());
    this.websocketService.getReloadSubject().subscribe((kind) => this.reloadSingle(kind));
    this.viewTypeService
      .getViewTypeAsObservable()
      .pipe(skip(1))
      .subscribe(() => this.reloadResponsiveResources());
  }

  /** Called once, by the root screen. */
  initialize(): void {
    renewLostPictures();
    this.letAppsIn();
    // When the first page is refused, the router empties the address, which until then names the language.
    this.localeStateService.setLocale(this.localeStateService.getLocale());
    this.bootstrapRouterService.init();
    this.faceService
      .getBackgroundThemeFavSubject()
      .subscribe((light) => this.faceService.updateMobileFace(light === true));
    this.initializeApp()
      .then(() => this.ready.publish(true))
      .catch((error: unknown) => {
        console.error(error);
        showStartFailure();
      });
  }

  /** Emits true as soon as the first page can be drawn. Its data may still be on their way. */
  isReady(): Observable<boolean> {
    return this.ready.changes.pipe(filter(Boolean));
  }

  /** After a change of language, the home page opens, and everything that contains paths or names is loaded again. */
  reload(): void {
    this.bootstrapRouterService.reload(this.localeStateService.getLocale());
    this.reloadApp();
  }

  /** Apps are never restricted: the app stores already decide who can install them. */
  private letAppsIn(): void {
    if (!this.utilsService.isNative()) return;
    overrideConfiguration(GlobalConfig, 'restrictAccess', false);
    overrideConfiguration(GlobalConfig, 'restrictAccessURL', null);
  }

  private async initializeApp(): Promise<void> {
    this.ticketHandlerService.init();
    await this.initTranslation();
    this.feedsService.init();
    this.loginHandlerService.init();
    if (!this.isKiosk) {
      this.bootstrapToolbarService.init();
      this.bootstrapLobbyService.init();
    }
    this.reloadApp();
    this.imageService.setLogo('mobileDevice');
    this.parametersService.initParametersUpdate();
    if (!this.isKiosk) {
      whenFirstScreenStands().subscribe(() => {
        this.translationsService.initializeSeoTags();
        this.siteInfoMessageService.init();
      });
    }
    // Lets the services take the answers that have arrived, so that the first page is drawn with them.
    await nextTask();
  }

  private async initTranslation(): Promise<void> {
    const language = this.localeStateService.getLocale();
    const spoken = await useFirstLanguage(this.translateService, [language, defaultLanguage()]);
    this.localeStateService.setLocale(spoken);
    this.configuredLanguage = spoken;
    this.parametersService.setCcy();
    this.utilsService.publishTranslationsReady();
    // The paths were installed for the requested language, before it was known which texts exist.
    if (spoken !== language) this.bootstrapRouterService.reload(spoken, this.location.path(true));
  }

  /** Navigation and pictures are requested at once, without waiting for the data of the odds. */
  private reloadApp(): void {
    this.reloadResponsiveResources();
    this.balanceReadsService.expectConnection();
    this.passes.next();
  }

  /**
   * Tries a failed reload again, after longer and longer pauses. Otherwise the client
   * would stay without odds.
   */
  private followPasses(): void {
    this.passes
      .pipe(
        switchMap(() => {
          let hasFailed = false;
          return defer(() =>
            Promise.all([
              this.refreshConfiguration(),
              this.betPickService.initialize(),
              this.translationsService.initializeSports(),
            ]),
          ).pipe(
            tap({
              next: () => hasFailed && operatorIsBack.next(),
              error: (error) => {
                hasFailed = true;
                console.error('Not loaded', error);
              },
            }),
            retryUntilAnswered(),
            // The operator has refused. The client goes on with the data that it has.
            catchError(() => of(this.translationsService.goOnWithoutSports())),
          );
        }),
      )
      .subscribe(() => this.connect());
  }

  private async refreshConfiguration(): Promise<void> {
    const language = this.localeStateService.getLocale();
    if (language === this.configuredLanguage) return;
    await this.appLoadService.initializeApp();
    this.configuredLanguage = language;
    this.parametersService.setCcy();
  }

  private connect(): void {
    this.feedsService.connect();
    if (!this.isKiosk) this.homePageHandlerService.init();
    this.reloadSurroundings();
  }

  /** Loads what the first screen does not need, once that screen stands. */
  private reloadSurroundings(): void {
    this.surroundings.unsubscribe();
    this.surroundings = whenFirstScreenStands()
      .pipe(switchMap(() => latePart(() => import('./surroundings.service'))))
      .subscribe((file) => void this.injector.get(file.SurroundingsService).reload());
  }

  private reloadResponsiveResources(): void {
    this.imageService.pollAllImages();
    this.bootstrapToolbarService.reload(this.localeStateService.getLocale());
    this.bootstrapLobbyService.reload();
  }

  /** The operator asks the clients to reload one kind of data, or everything when he names no kind. */
  private reloadSingle(kind: string): void {
    const concerns = (part: string) => !kind || kind === part;
    if (!kind) this.parametersService.updateCoParameters();
    if (concerns('RELOAD_IPARAMS')) this.parametersService.updateIcParams();
    if (concerns('RELOAD_BET_DATA')) {
      this.betPickService.initialize().catch((error: unknown) => console.error(error));
    }
    if (concerns('RELOAD_IMAGES')) this.imageService.pollAllImages();
    if (concerns('RELOAD_ALL_TRANSLATIONS')) {
      this.siteInfoMessageService.handleReloadTranslations(translationsSpreadMs);
    }
  }
}
