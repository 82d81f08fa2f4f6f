import { DestroyRef, inject, Injector, runInInjectionContext, Service, Type } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { distinct, filter, map, Observable, startWith, switchMap, take } from 'rxjs';
import { PlayerChangeService } from '../account/login/player-change.service';
import { NothingSentService } from '../payments/notices/nothing-sent.service';
import { QrDepositsService } from '../payments/qr-deposits/qr-deposits.service';
import { BlinkingService } from '../platform/account/blinking.service';
import { GiftService } from '../platform/account/gift.service';
import { NotificationService } from '../platform/account/notification.service';
import { UserInfoService } from '../platform/account/user-info.service';
import { ParametersService } from '../platform/base/configuration/parameters.service';
import { isOn, listOf, settingOf } from '../platform/base/configuration/settings';
import { AnalyticsService } from '../platform/base/outside/analytics.service';
import { ScriptLoaderService } from '../platform/base/outside/script-loader.service';
import { EgtJackpotService } from '../platform/casino/egt-jackpot.service';
import { BetRadarLmtService } from '../platform/live/bet-radar-lmt.service';
import { LiveStreamService } from '../platform/live/live-stream.service';
import { MoneyJournalService } from '../platform/money/money-journal.service';
import { FavoriteService } from '../platform/offer/favorite.service';
import { MetaService } from '../platform/start-up/meta.service';
import { SkyDeskChatService } from '../platform/start-up/sky-desk-chat.service';
import { StorifyMeService } from '../platform/start-up/storify-me.service';
import { TranslationsService } from '../platform/start-up/translations.service';
import { AppMetricaService } from '../shared/analytics/app-metrica.service';
import { FirebaseAnalyticsService } from '../shared/analytics/firebase-analytics.service';
import { latePart } from '../shared/client-parts';
import { ModalsHelperService } from '../shared/dialogs/modals-helper.service';
import { KioskHandlerService } from '../shared/kiosk/kiosk-handler.service';
import { nextTask } from '../shared/next-task';
import { UtilsService } from '../shared/platform-checks/utils.service';
import { UserProfileService } from '../shared/player/user-profile.service';
import { VibrationService } from '../shared/vibration/vibration.service';
import { revealCutText } from './cut-texts';
import { leadToFirstFault } from './first-fault';
import { leavePhonePages } from './guards/leave-phone-pages';
import { awaitLostAnswers } from './lost-answers';
import { ReadingPlaceService } from './layouts/reading-place.service';
import { SchemaMarkupService } from './schema-markup.service';
import { nameSportInAddress } from './sport-in-address';
import { StatusBarService } from './status-bar.service';

const STATUS_BAR_COLOR = '#1b2c4c';

const withdrawalResults = () =>
  import('../payments/payout/withdrawal-results.service').then(
    (file) => file.WithdrawalResultsService,
  );
const transferResults = () =>
  import('../payments/transfer/transfer-results.service').then(
    (file) => file.TransferResultsService,
  );

/**
 * Services that tell the player how his money has moved when no screen waits for it any more, by the name of
 * the kind of movement.
 */
const resultServices: Record<string, () => Promise<Type<unknown>>> = {
  'pay-in': () =>
    import('../payments/payin/pay-in-results.service').then((file) => file.PayInResultsService),
  withdrawal: withdrawalResults,
  'withdrawal-cancel': withdrawalResults,
  transfer: transferResults,
  'transfer-confirmation': transferResults,
};

/**
 * Starts what is not part of the screens: outside scripts, gifts, notifications, page tags. Each step gets a
 * task of its own, in which its services are made. Together they would keep a slow phone from reacting, just
 * when the player sees the odds and taps.
 */
@Service()
export class SurroundingsService {
  private readonly injector = inject(Injector);
  private readonly destroyRef = inject(DestroyRef);
  private readonly isKiosk = inject(KioskHandlerService).isKioskMode();
  /** Run once, however often the client reloads its data. */
  private readonly startsForPlayers = [
    // First, because until then the browser's tab only names the operator.
    () => inject(MetaService).updateMetaTags(),
    () => inject(StorifyMeService).loadStorifyMeScript(),
    () => inject(FavoriteService).initFavorites(),
    // Tells the player what became of his deposit, also when he has reloaded the page meanwhile.
    () => inject(QrDepositsService),
    () => inject(NothingSentService),
    () => this.tellMovements(),
    () => this.prepareChat(),
    () => document.addEventListener('pointerover', revealCutText),
    () => document.addEventListener('submit', leadToFirstFault),
    leavePhonePages,
    () => void inject(PlayerChangeService).askForOffered(),
    () => inject(NotificationService).initNotifications(),
    () => this.showPromotions(),
    () => this.reportDeposits(),
    () => this.followParameters(),
    () => this.reportRegistrations(),
    () => this.awaitPlatform(),
    () => this.watchVersion(),
    nameSportInAddress,
    () => inject(ReadingPlaceService).followColumns(),
  ];
  private readonly reloadsForPlayers = [
    () => inject(ScriptLoaderService).initScripts(),
    () => inject(SchemaMarkupService).init(),
    () => inject(NotificationService).recalculateUnreadNotification(),
    () => inject(UserProfileService).refreshShowBalance(),
    () => void inject(VibrationService).initVibrationSettings(),
    () => inject(GiftService).initGifts(),
    () => inject(EgtJackpotService).initEgtJackpot(),
    () => inject(ScriptLoaderService).loadFastTrackAuthScript(),
    () => this.loadAllSecureScript(),
    () => this.loadIpsScript(),
  ];
  private readonly starts: (() => void)[] = [
    awaitLostAnswers,
    ...(this.isKiosk ? [] : this.startsForPlayers),
  ];
  private reloads: (() => void)[] = [];
  private work: Promise<void> | undefined;

  /** Called each time the client reloads its data. Resolves when everything has started. */
  reload(): Promise<void> {
    this.reloads = [
      () => this.initLmt(),
      () => inject(LiveStreamService).pollIsUserAllowed(),
      () => this.initPromoTags(),
      ...(this.isKiosk ? [] : this.reloadsForPlayers),
    ];
    return (this.work ??= this.runSteps().finally(() => (this.work = undefined)));
  }

  private async runSteps(): Promise<void> {
    for (let step; (step = this.starts.shift() ?? this.reloads.shift());) {
      runInInjectionContext(this.injector, step);
      await nextTask();
    }
  }

  /** The service that tells the results of a kind is loaded when there is a movement to ask about. */
  private tellMovements(): void {
    const journal = inject(MoneyJournalService);
    for (const [name, load] of Object.entries(resultServices)) {
      journal
        .leftOver({ name })
        .pipe(
          take(1),
          switchMap(() => this.loadService(load)),
        )
        .subscribe();
    }
  }

  /** The card fields stand at once when their script is there before the player pays in. */
  private loadAllSecureScript(): void {
    this.loadService(() =>
      import('../platform/payments/allsecure.service').then((file) => file.AllSecureService),
    ).subscribe((service) => void service.loadAllSecureScript());
  }

  private loadIpsScript(): void {
    if (!isOn('OVIX_ENABLE_IPS_DEPOSIT')) return;
    this.loadService(() =>
      import('../platform/payments/ips-payment.service').then((file) => file.IpsPaymentService),
    ).subscribe((service) => void service.loadIPSScript());
  }

  /** For services whose code comes only now. */
  private loadService<T>(load: () => Promise<Type<T>>): Observable<T> {
    return latePart(load).pipe(
      takeUntilDestroyed(this.destroyRef),
      map((type) => this.injector.get(type)),
    );
  }

  private showPromotions(): void {
    const modalsHelperService = inject(ModalsHelperService);
    inject(GiftService)
      .getGiftsPromoAsObservable()
      .subscribe(({ promoUrl, targetUrl }) => {
        if (promoUrl)
          void modalsHelperService.openPromoImage({ promoUrl, targetUrl: targetUrl ?? undefined });
      });
  }

  /** The chat's staff see who writes to them. */
  private prepareChat(): void {
    const skyDeskChatService = inject(SkyDeskChatService);
    if (!skyDeskChatService.isEnabled()) return;
    skyDeskChatService.init();
    inject(UserInfoService)
      .getUserInfoSubs()
      .subscribe((player) => {
        const { code = '', email = '', firstname, lastname } = player ?? {};
        skyDeskChatService.setVisitorInfo(code, email, firstname ?? '', lastname ?? '');
      });
  }

  private reportDeposits(): void {
    const analyticsService = inject(AnalyticsService);
    inject(NotificationService)
      .getDepositMessages()
      .pipe(filter((deposit) => deposit.paymentChannel === 'ALLSECURE'))
      .subscribe(({ amount, depositUuid }) =>
        analyticsService.handleSuccessfulPayinEvent(amount, depositUuid, 'card'),
      );
  }

  private followParameters(): void {
    const scriptLoaderService = inject(ScriptLoaderService);
    inject(ParametersService)
      .coParametersUpdated.pipe(startWith(undefined))
      .subscribe(() => {
        if (isOn('OVIX_ENABLE_MONRI')) {
          void scriptLoaderService.loadMonriScript();
        }
      });
  }

  private reportRegistrations(): void {
    const scriptLoaderService = inject(ScriptLoaderService);
    const userInfoService = inject(UserInfoService);
    inject(BlinkingService)
      .getBlinkingRegistrationStatusSubject()
      .pipe(
        filter((status) => status === 'ICUSER_REG_STATUS_CHANGE'),
        switchMap(() => userInfoService.getIUserInfo()),
        map((player) => (player?.registrationStatus === null ? player.uuid : '')),
        filter(Boolean),
        // The status arrives with every change of the player's record, but is reported once per player.
        distinct(),
      )
      .subscribe((uuid) => scriptLoaderService.loadSportradarRegistrationFinish(uuid));
  }

  private awaitPlatform(): void {
    inject(UtilsService)
      .platformReadyObs()
      .pipe(take(1))
      .subscribe(() => void this.startPlugins());
  }

  /** One after the other, as the plugins of a phone want it. One that fails does not stop the next. */
  private async startPlugins(): Promise<void> {
    const starts: (() => void | Promise<void>)[] = [
      () => inject(StatusBarService).setBackgroundColor({ color: STATUS_BAR_COLOR }),
      () => inject(StatusBarService).setStyle({ style: 'DARK' }),
      () => inject(FirebaseAnalyticsService).initialize(),
      () => this.initPush(),
      () => this.initCustomGtmAnalytics(),
      () => inject(AppMetricaService).initAppMetrica(),
    ];
    for (const start of starts) {
      try {
        await runInInjectionContext(this.injector, start);
      } catch (error) {
        console.error('Plugin not started', error);
      }
    }
  }

  /** The next plugins do not wait: the player may take his time to allow messages. */
  private initPush(): void {
    latePart(() => import('./push/start-push'))
      .pipe(switchMap(({ startPush }) => startPush(this.injector)))
      .subscribe({ error: (error: unknown) => console.error('No push messages', error) });
  }

  private initCustomGtmAnalytics(): void {
    // null switches these analytics off, but a missing setting does not.
    if (settingOf('additionalGoogleTagsId') === null) return;
    inject(AnalyticsService).init(inject(UtilsService).identifyDeviceType());
  }

  private watchVersion(): void {
    const utilsService = inject(UtilsService);
    if (!utilsService.isNative() || !utilsService.isPlatformAndroid()) return;
    this.loadService(() =>
      import('./version/version.service').then((file) => file.VersionService),
    ).subscribe((service) => service.initVersionUpdate());
  }

  private initLmt(): void {
    const betRadarLmtService = inject(BetRadarLmtService);
    if (isOn('enable_lmt')) betRadarLmtService.initLmt();
    if (isOn('enable_lmt3')) betRadarLmtService.initLmt3();
  }

  private initPromoTags(): void {
    if (listOf('OVIX_PREMATCH_PROMO_TAGS').length > 0) {
      inject(TranslationsService).initializePromoTags();
    }
  }
}
