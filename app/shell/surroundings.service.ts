import { inject, Injector, Service } from '@angular/core';
import { distinct, filter, map, startWith, switchMap, take } from 'rxjs';
import { PlayerChangeService } from '../account/login/player-change.service';
import { UserProfileService } from '../account/profile/user-profile.service';
import { QrDepositsService } from '../payments/qr-deposits/qr-deposits.service';
import { BlinkingService } from '../platform/account/blinking.service';
import { GiftService } from '../platform/account/gift.service';
import { NotificationService } from '../platform/account/notification.service';
import { UserInfoService } from '../platform/account/user-info.service';
import { FavoriteService } from '../platform/offer/favorite.service';
import { BetRadarLmtService } from '../platform/live/bet-radar-lmt.service';
import { LiveStreamService } from '../platform/live/live-stream.service';
import { AnalyticsService } from '../platform/start-up/analytics.service';
import { MetaService } from '../platform/start-up/meta.service';
import { GlobalConfig } from '../platform/base/global-config';
import { ParameterStore } from '../platform/base/parameter-store';
import { ParametersService } from '../platform/base/parameters.service';
import { ScriptLoaderService } from '../platform/start-up/script-loader.service';
import { StorifyMeService } from '../platform/start-up/storify-me.service';
import { TranslationsService } from '../platform/start-up/translations.service';
import { AppMetricaService } from '../shared/analytics/app-metrica.service';
import { FirebaseAnalyticsService } from '../shared/analytics/firebase-analytics.service';
import { ModalsHelperService } from '../shared/dialogs/modals-helper.service';
import { KioskHandlerService } from '../shared/kiosk/kiosk-handler.service';
import { UtilsService } from '../shared/platform-checks/utils.service';
import { VibrationService } from '../shared/vibration/vibration.service';
import { revealCutText } from './cut-texts';
import { SchemaMarkupService } from './schema-markup.service';
import { StatusBarService } from './status-bar.service';

const STATUS_BAR_COLOR = '#1b2c4c';

/**
 * Starts what is not part of the screens: outside scripts, gifts, notifications, page tags. It subscribes
 * only once, however often the client reloads its data.
 */
@Service()
export class SurroundingsService {
  private readonly scriptLoaderService = inject(ScriptLoaderService);
  private readonly metaService = inject(MetaService);
  private readonly notificationService = inject(NotificationService);
  private readonly userProfileService = inject(UserProfileService);
  private readonly userInfoService = inject(UserInfoService);
  private readonly vibrationService = inject(VibrationService);
  private readonly giftService = inject(GiftService);
  private readonly translationsService = inject(TranslationsService);
  private readonly betRadarLmtService = inject(BetRadarLmtService);
  private readonly liveStreamService = inject(LiveStreamService);
  private readonly schemaMarkupService = inject(SchemaMarkupService);
  private readonly analyticsService = inject(AnalyticsService);
  private readonly statusBarService = inject(StatusBarService);
  private readonly firebaseAnalyticsService = inject(FirebaseAnalyticsService);
  private readonly appMetricaService = inject(AppMetricaService);
  private readonly injector = inject(Injector);
  private readonly utilsService = inject(UtilsService);

  constructor() {
    const modalsHelperService = inject(ModalsHelperService);
    inject(StorifyMeService).loadStorifyMeScript();
    inject(FavoriteService).initFavorites();
    // Tells the player what became of his deposit, also when he has reloaded the page meanwhile.
    inject(QrDepositsService);
    document.addEventListener('pointerover', revealCutText);
    void inject(PlayerChangeService).askForOffered();
    this.notificationService.initNotifications();
    this.giftService.getGiftsPromoAsObservable().subscribe(({ promoUrl, targetUrl }) => {
      if (promoUrl)
        void modalsHelperService.openPromoImage({ promoUrl, targetUrl: targetUrl ?? undefined });
    });
    this.notificationService
      .getDepositMessages()
      .pipe(filter((deposit) => deposit.paymentChannel === 'ALLSECURE'))
      .subscribe(({ amount, depositUuid }) =>
        this.analyticsService.handleSuccessfulPayinEvent(amount, depositUuid, 'card'),
      );
    inject(ParametersService)
      .coParametersUpdated.pipe(startWith(undefined))
      .subscribe(() => this.loadMonriScript());
    inject(BlinkingService)
      .getBlinkingRegistrationStatusSubject()
      .pipe(
        filter((status) => status === 'ICUSER_REG_STATUS_CHANGE'),
        switchMap(() => this.userInfoService.getIUserInfo()),
        map((player) => (player?.registrationStatus === null ? player.uuid : '')),
        filter(Boolean),
        // The status arrives with every change of the player's record, but is reported once per player.
        distinct(),
      )
      .subscribe((uuid) => this.scriptLoaderService.loadSportradarRegistrationFinish(uuid));
    if (!inject(KioskHandlerService).isKioskMode()) {
      this.utilsService
        .platformReadyObs()
        .pipe(take(1))
        .subscribe(() => void this.startPlugins());
    }
  }

  /** Called each time the client reloads its data. */
  reload(): void {
    this.scriptLoaderService.initScripts();
    this.metaService.updateMetaTags();
    this.schemaMarkupService.init();
    this.notificationService.recalculateUnreadNotification();
    this.userProfileService.refreshShowBalance();
    void this.vibrationService.initVibrationSettings();
    this.giftService.initGifts();
    this.initLmt();
    this.liveStreamService.pollIsUserAllowed();
    if (ParameterStore.getParameterValue('OVIX_PREMATCH_PROMO_TAGS')) {
      this.translationsService.initializePromoTags();
    }
    this.scriptLoaderService.loadFastTrackAuthScript();
  }

  /** One after the other, as the plugins of a phone want it. One that fails does not stop the next. */
  private async startPlugins(): Promise<void> {
    const starts: (() => void | Promise<void>)[] = [
      () => this.statusBarService.setBackgroundColor({ color: STATUS_BAR_COLOR }),
      () => this.statusBarService.setStyle({ style: 'DARK' }),
      () => this.firebaseAnalyticsService.initialize(),
      () => this.initPush(),
      () => this.initCustomGtmAnalytics(),
      () => this.appMetricaService.initAppMetrica(),
    ];
    for (const start of starts) {
      try {
        await start();
      } catch (error) {
        console.error('Plugin not started', error);
      }
    }
  }

  private async initPush(): Promise<void> {
    const { startPush } = await import('./push/start-push');
    // The player may take his time to allow messages, and the next plugins must not wait for him.
    startPush(this.injector).catch((error: unknown) => console.error('No push messages', error));
  }

  private initCustomGtmAnalytics(): void {
    // null switches these analytics off, but a missing setting does not.
    if (GlobalConfig.properties.additionalGoogleTagsId === null) return;
    this.analyticsService.init(this.utilsService.identifyDeviceType());
  }

  private initLmt(): void {
    if (ParameterStore.getIcParameterValue('enable_lmt') === 'true') {
      this.betRadarLmtService.initLmt();
    }
    if (ParameterStore.getIcParameterValue('enable_lmt3') === 'true') {
      this.betRadarLmtService.initLmt3();
    }
  }

  private loadMonriScript(): void {
    if (ParameterStore.getParameterValue('OVIX_ENABLE_MONRI')) {
      this.scriptLoaderService.loadMonriScript();
    }
  }
}
