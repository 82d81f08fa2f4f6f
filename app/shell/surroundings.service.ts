import { inject, Injector, runInInjectionContext, Service } from '@angular/core';
import { PlayerChangeService } from '../account/login/player-change.service';
import { showPromotions } from '../account/pages/gifts/show-promotions';
import { RegistrationReportsService } from '../account/registration/registration-reports.service';
import { tellLeftOverResults } from '../payments/notices/left-over-results';
import { NothingSentService } from '../payments/notices/nothing-sent.service';
import { reportAllSecureDeposits } from '../payments/payin/allsecure/report-deposits';
import { followMonri, loadProviderScripts } from '../payments/payin/provider-scripts';
import { QrDepositsService } from '../payments/qr-deposits/qr-deposits.service';
import { GiftService } from '../platform/account/gift.service';
import { NotificationService } from '../platform/account/notification.service';
import { listOf } from '../platform/base/configuration/settings';
import { ScriptLoaderService } from '../platform/base/outside/script-loader.service';
import { EgtJackpotService } from '../platform/casino/egt-jackpot.service';
import { BetRadarLmtService } from '../platform/live/bet-radar-lmt.service';
import { LiveStreamService } from '../platform/live/live-stream.service';
import { FavoriteService } from '../platform/offer/favorite.service';
import { MetaService } from '../platform/start-up/meta.service';
import { StorifyMeService } from '../platform/start-up/storify-me.service';
import { TranslationsService } from '../platform/start-up/translations.service';
import { prepareChat } from '../shared/chat/prepare-chat';
import { KioskHandlerService } from '../shared/kiosk/kiosk-handler.service';
import { nextTask } from '../shared/next-task';
import { UserProfileService } from '../shared/player/user-profile.service';
import { VibrationService } from '../shared/vibration/vibration.service';
import { revealCutText } from './cut-texts';
import { leadToFirstFault } from './first-fault';
import { leavePhonePages } from './guards/leave-phone-pages';
import { ReadingPlaceService } from './layouts/reading-place.service';
import { awaitLostAnswers } from './lost-answers';
import { startPhonePlugins } from './phone-plugins';
import { SchemaMarkupService } from './schema-markup.service';
import { nameSportInAddress } from './sport-in-address';
import { watchVersion } from './version/watch-version';

type Step = () => void;

/** Run once, however often the client reloads its data. */
const starts: Step[] = [awaitLostAnswers];

/** The same where players have a screen of their own, and not that of a betting-shop terminal. */
const startsForPlayers: Step[] = [
  // First, because until then the browser's tab only names the operator.
  () => inject(MetaService).updateMetaTags(),
  () => inject(StorifyMeService).loadStorifyMeScript(),
  () => inject(FavoriteService).initFavorites(),
  // Tells the player what became of his deposit, also when he has reloaded the page meanwhile.
  () => inject(QrDepositsService),
  () => inject(NothingSentService),
  tellLeftOverResults,
  prepareChat,
  () => document.addEventListener('pointerover', revealCutText),
  () => document.addEventListener('submit', leadToFirstFault),
  leavePhonePages,
  () => void inject(PlayerChangeService).askForOffered(),
  () => inject(NotificationService).initNotifications(),
  showPromotions,
  reportAllSecureDeposits,
  followMonri,
  () => inject(RegistrationReportsService).followProvider(),
  startPhonePlugins,
  watchVersion,
  nameSportInAddress,
  () => inject(ReadingPlaceService).followColumns(),
];

/** Run each time. */
const reloads: Step[] = [
  () => inject(BetRadarLmtService).initLmt(),
  () => inject(LiveStreamService).pollIsUserAllowed(),
  () => {
    if (listOf('OVIX_PREMATCH_PROMO_TAGS').length > 0)
      inject(TranslationsService).initializePromoTags();
  },
];

const reloadsForPlayers: Step[] = [
  () => inject(ScriptLoaderService).initScripts(),
  () => inject(SchemaMarkupService).init(),
  () => inject(NotificationService).recalculateUnreadNotification(),
  () => inject(UserProfileService).refreshShowBalance(),
  () => void inject(VibrationService).initVibrationSettings(),
  () => inject(GiftService).initGifts(),
  () => inject(EgtJackpotService).initEgtJackpot(),
  () => inject(ScriptLoaderService).loadFastTrackAuthScript(),
  loadProviderScripts,
];

/**
 * Starts what is not part of the screens: outside scripts, gifts, notifications, page tags. Each step gets a
 * task of its own, in which its services are made. Together they would keep a slow phone from reacting, just
 * when the player sees the odds and taps.
 */
@Service()
export class SurroundingsService {
  private readonly injector = inject(Injector);
  private readonly isKiosk = inject(KioskHandlerService).isKioskMode();
  private readonly starts = this.isKiosk ? [...starts] : [...starts, ...startsForPlayers];
  private reloads: Step[] = [];
  private work: Promise<void> | undefined;

  /** Called each time the client reloads its data. Resolves when everything has started. */
  reload(): Promise<void> {
    this.reloads = this.isKiosk ? [...reloads] : [...reloads, ...reloadsForPlayers];
    return (this.work ??= this.runSteps().finally(() => (this.work = undefined)));
  }

  private async runSteps(): Promise<void> {
    for (let step; (step = this.starts.shift() ?? this.reloads.shift());) {
      runInInjectionContext(this.injector, step);
      await nextTask();
    }
  }
}
