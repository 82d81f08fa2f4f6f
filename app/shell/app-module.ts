import { HTTP_INTERCEPTORS, provideHttpClient, withInterceptorsFromDi } from '@angular/common/http';
import {
  ApplicationConfig,
  ErrorHandler,
  inject,
  provideAppInitializer,
  provideBrowserGlobalErrorListeners,
} from '@angular/core';
import { REMOVE_STYLES_ON_COMPONENT_DESTROY } from '@angular/platform-browser';
import { provideTranslateLoader, provideTranslateService } from '@ngx-translate/core';
import { AppMapsKeyToken } from '../payments/payout/betting-shop/app-maps-key-token';
import { PayinRefusalToken } from '../platform/account/bank-payin.guard';
import { DomainService } from '../platform/base/configuration/domain.service';
import { ClientInfoToken } from '../platform/base/page/client-info';
import { HomeNavigationToken } from '../platform/base/page/home-navigation';
import { EarlyAnswersInterceptor } from '../platform/base/requests/early-answers';
import { PlatformHttpInterceptor } from '../platform/base/requests/platform-http-interceptor';
import { FilterParamsToken } from '../platform/offer/filter-params';
import { PreviousRouteService } from '../platform/start-up/previous-route.service';
import { createTranslateLoader } from '../platform/start-up/translate-loader';
import { GameLauncherToken } from '../shared/banners/game-launcher-token';
import { BankPayinPageToken, ModalsHelperService } from '../shared/dialogs/modals-helper.service';
import { ClientReloadToken } from '../shared/languages/client-reload-token';
import { FilterParamsImplService } from '../shared/offer/filter-params-impl.service';
import { PageHeaderToken } from '../shared/page-base/page-header.component';
import { playerText } from '../shared/player-text';
import { StartPageRouteToken } from '../shared/player/login-handler.service';
import { PlayerDialogsToken } from '../shared/player/player-dialogs';
import { AppRoutingModule } from './app-routing-module';
import { ClientErrorHandler } from './client-error-handler';
import { ClientInfoService } from './client-info.service';
import { createDomainService, Environment } from './environment';
import { HomeNavigationService } from './home-navigation.service';
import { HomePageHandlerService } from './home-page/home-page-handler.service';
import { InitializerService } from './initializer.service';
import { NavScrollToolbarComponent } from './nav-scroll-toolbar/nav-scroll-toolbar.component';
import { NoticesPlaceComponent } from './nav-top/header-notices/notices-place.component';
import { NavTopComponent } from './nav-top/nav-top.component';
import { pageGroups } from './paths/page-groups';
import { playerDialogs } from './player-dialogs';
import { provideScreenKit } from './screen-kit';

/** What the root screen and the platform layer are built with. */
export const AppModule: ApplicationConfig = {
  providers: [
    provideBrowserGlobalErrorListeners(),
    { provide: ErrorHandler, useClass: ClientErrorHandler },
    // Keeps the styles of closed components: whenever styles are added or removed, the browser
    // checks the whole page.
    { provide: REMOVE_STYLES_ON_COMPONENT_DESTROY, useValue: false },
    provideHttpClient(withInterceptorsFromDi()),
    { provide: HTTP_INTERCEPTORS, useClass: PlatformHttpInterceptor, multi: true },
    { provide: HTTP_INTERCEPTORS, useClass: EarlyAnswersInterceptor, multi: true },
    { provide: DomainService, useFactory: createDomainService },
    provideTranslateService({
      loader: provideTranslateLoader(() => createTranslateLoader()),
    }),
    // A filter service of its own for these requests: each one names its time filter, whatever
    // the player has chosen.
    { provide: FilterParamsToken, useClass: FilterParamsImplService },
    { provide: ClientInfoToken, useExisting: ClientInfoService },
    { provide: HomeNavigationToken, useExisting: HomeNavigationService },
    provideScreenKit(),
    AppRoutingModule,
    {
      provide: ClientReloadToken,
      useFactory:
        (initializerService = inject(InitializerService)) =>
        () =>
          initializerService.reload(),
    },
    { provide: BankPayinPageToken, useValue: pageGroups.BankPayinPageModule },
    { provide: PlayerDialogsToken, useValue: playerDialogs },
    { provide: AppMapsKeyToken, useValue: Environment.GOOGLE_MAPS_API_KEY },
    {
      provide: GameLauncherToken,
      useValue: () =>
        import('../casino/launch/game-launch.service').then((file) => file.GameLaunchService),
    },
    {
      provide: PayinRefusalToken,
      useFactory:
        (dialogs = inject(ModalsHelperService), text = playerText()) =>
        (pause?: string) =>
          void dialogs.openDefaultModal(
            text('global.payin'),
            pause ?? text('global.payin_excluded'),
          ),
    },
    {
      provide: PageHeaderToken,
      useValue: {
        bar: NavTopComponent,
        navigation: NavScrollToolbarComponent,
        notices: NoticesPlaceComponent,
      },
    },
    {
      provide: StartPageRouteToken,
      useFactory:
        (homePage = inject(HomePageHandlerService)) =>
        () =>
          homePage.getRedirectRoute(),
    },
    provideAppInitializer(() => void inject(PreviousRouteService)),
  ],
};
