import { inject, Service } from '@angular/core';
import { Platform } from '@ionic/angular/platform';
import { Observable, ReplaySubject } from 'rxjs';
import { AppVersion } from '../../platform/base/configuration/app-version';
import { textOf } from '../../platform/base/configuration/settings';
import type { ClientVersion } from '../../platform/base/feed/socket-messages';
import { toFullDay } from '../../platform/base/figures/local-time';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import { TimerService } from '../../platform/offer/timer.service';
import { MessageArguments, ModalsHelperService } from '../dialogs/modals-helper.service';
import { playerText } from '../player-text';
import { compareVersion } from './compare-version';
import { closeFullscreen, fullscreenElement, openFullscreen } from './fullscreen';
import { PlatformService } from './platform.service';

const minuteMs = 60_000;
const hourMs = 60 * minuteMs;
const dayMs = 24 * hourMs;

/** Small questions of general use: platform, versions, ages, fullscreen, ready signals. */
@Service()
export class UtilsService {
  private readonly text = playerText();
  private readonly viewTypeService = inject(ViewTypeService);
  private readonly platformService = inject(PlatformService);
  private readonly timerService = inject(TimerService);
  private readonly modalsHelperService = inject(ModalsHelperService);
  private readonly kitPlatform = inject(Platform);
  private readonly platformReady = new ReplaySubject<void>(1);
  private readonly translationsReady = new ReplaySubject<void>(1);

  constructor() {
    void this.kitPlatform.ready().then(() => this.platformReady.next());
  }

  platformReadyObs(): Observable<void> {
    return this.platformReady.asObservable();
  }

  translationsReadyObs(): Observable<void> {
    return this.translationsReady.asObservable();
  }

  publishTranslationsReady(): void {
    this.translationsReady.next();
  }

  isPlatformMobileBrowser(): boolean {
    return this.platformService.isPlatformMobileBrowser();
  }

  isPlatformBrowser(): boolean {
    return this.platformService.isPlatformBrowser();
  }

  isPlatformIos(): boolean {
    return this.platformService.isPlatformIos();
  }

  isIosApplication(): boolean {
    return this.platformService.isIosApplication();
  }

  isApplication(): boolean {
    return this.platformService.isApplication();
  }

  isIosBrowserMobile(): boolean {
    return this.platformService.isIosBrowserMobile();
  }

  // The next three methods ask the screen kit, for which an Android browser is Android too.
  // `PlatformService` asks the phone bridge, which knows only the apps.

  isNative(): boolean {
    return this.kitPlatform.is('hybrid');
  }

  isPlatformAndroid(): boolean {
    return this.kitPlatform.is('android');
  }

  isPWA(): boolean {
    return this.kitPlatform.is('pwa');
  }

  /** How long ago a time was; the date when it is a day or more. A page that shows it is drawn anew each minute. */
  getDateStr(timeMs: number): string {
    const ageMs = this.timerService.getTime() - timeMs;
    if (ageMs < minuteMs) return this.text('global.now');
    if (ageMs < hourMs) {
      return this.text('global.mins_ago', { minutes: Math.floor(ageMs / minuteMs) });
    }
    if (ageMs < dayMs) {
      return this.text('global.hours_ago', { hours: Math.floor(ageMs / hourMs) });
    }
    return toFullDay(timeMs);
  }

  /** Negative when the first version is the older one. */
  compareVersion(a: string, b: string): -1 | 0 | 1 {
    return compareVersion(a, b);
  }

  /** The device as analytics names it. */
  identifyDeviceType(): 'desktop' | 'mob_ios' | 'mob_android' | 'mobile' {
    if (this.viewTypeService.isViewTypeDesktop()) return 'desktop';
    if (this.isIosApplication()) return 'mob_ios';
    return this.isPlatformAndroid() ? 'mob_android' : 'mobile';
  }

  /** Our apps know their version. Elsewhere the operator sets it. */
  getClientVersion(): ClientVersion {
    const isAndroid = this.isNative() && this.isPlatformAndroid();
    const isIos = this.isNative() && this.isPlatformIos();
    if (!isAndroid && !isIos) return { key: 'mobileVersion', value: textOf('version') };
    return { key: isAndroid ? 'androidVersion' : 'iosVersion', value: AppVersion };
  }

  openFullscreen(element: Element): Promise<void> {
    return openFullscreen(element);
  }

  closeFullscreen(): Promise<void> {
    return closeFullscreen();
  }

  isFullScreen(): Element | undefined {
    return fullscreenElement();
  }

  openDefaultModal(...message: MessageArguments): Promise<void> {
    return this.modalsHelperService.openDefaultModal(...message);
  }

  /** The registration as analytics names it. */
  getRegistrationStatus(
    registrationStatus: number | null,
    documentStatus: number | null,
  ): 'base' | 'full' | 'verified' | undefined {
    if (registrationStatus === 1) return 'base';
    if (registrationStatus !== null) return undefined;
    if (documentStatus === 1) return 'verified';
    return documentStatus === 0 || documentStatus === null ? 'full' : undefined;
  }
}
