import { NgComponentOutlet } from '@angular/common';
import { afterRenderEffect, Component, effect, ElementRef, inject, viewChild } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { NavigationEnd, NavigationStart, Router, RouterOutlet } from '@angular/router';
import { IonApp } from '@ionic/angular/ion-app';
import { combineLatest, delay, filter, first, fromEvent, map, of, switchMap } from 'rxjs';
import { RealFullScreenService } from '../../casino/state/real-full-screen.service';
import { LocaleStateService } from '../../platform/base/page/locale-state.service';
import { UrlHelperService } from '../../platform/base/page/url-helper.service';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import { NativeBridge } from '../../platform/native/native-bridge';
import { IntegrationFacade } from '../../platform/start-up/integration-facade';
import { LastActivityService } from '../../shared/activity/last-activity.service';
import {
  afterFirstScreen,
  firstScreenStands,
  reportFirstScreen,
} from '../../shared/after-first-screen';
import { UtilsService } from '../../shared/platform-checks/utils.service';
import { AppNavigationRoutes } from '../../shared/routes/app-navigation-routes';
import { TicketHandlerService } from '../../ticket/handler/ticket-handler.service';
import { ConnectionNoticeComponent } from '../connection-notice/connection-notice.component';
import { FloatingTicketComponent } from '../floating-ticket/floating-ticket.component';
import { InitializerService } from '../initializer.service';
import { hasNavigationAnimations } from '../navigation-animations';
import { PageStack } from '../page-stack/page-stack';
import { preloadScreen } from '../paths/preload-screen';
import { ShownPageService } from '../shown-page/shown-page.service';
import { SideMenuService } from '../side-menu/side-menu.service';
import { captureAffiliate } from './affiliate';
import { followBackKey } from './back-key';
import { isBettingPath } from './betting-path';
import { uncoverFirstPage } from './first-page';

/** How long the animated splash screen of the phone apps stays after the page is ready. */
const splashMs = { ios: 800, others: 1250 };

@Component({
  selector: 'tq-root',
  templateUrl: './root.component.html',
  styleUrl: './root.component.css',
  imports: [
    ConnectionNoticeComponent,
    FloatingTicketComponent,
    IonApp,
    NgComponentOutlet,
    PageStack,
    RouterOutlet,
  ],
})
export class RootComponent {
  private readonly initializerService = inject(InitializerService);
  protected readonly viewTypeService = inject(ViewTypeService);
  protected readonly firstScreenStands = firstScreenStands;
  protected readonly animated = hasNavigationAnimations();
  protected readonly sideMenuService = inject(SideMenuService);

  protected readonly ready = toSignal(
    combineLatest([this.initializerService.isReady(), inject(IntegrationFacade).ready]).pipe(
      map((parts) => parts.every(Boolean)),
    ),
    { initialValue: false },
  );

  protected readonly isFullscreen = toSignal(
    inject(RealFullScreenService).getDisplayFullScreenAsObservable(),
  );
  private readonly router = inject(Router);
  private readonly shownPage = inject(ShownPageService).page;
  private readonly localeStateService = inject(LocaleStateService);
  private readonly nativeBridge = inject(NativeBridge);
  private readonly utilsService = inject(UtilsService);
  private readonly ticketHandlerService = inject(TicketHandlerService);
  protected readonly showFloatingTicket = toSignal(
    this.ticketHandlerService.getShowFloatingTicketObservable(),
  );
  private readonly frame = viewChild<ElementRef<HTMLElement>>('frame');

  constructor() {
    // Must come before the first navigation, which would write the old address again.
    captureAffiliate(inject(UrlHelperService));
    this.preloadScreens();
    this.initializerService.initialize();
    inject(LastActivityService).init();
    if (this.utilsService.isApplication()) this.settleOnPhone();
    this.awaitFirstPage();
    this.followPages();
    this.reportOtherPages();
  }

  private awaitFirstPage(): void {
    const pageStack = 'ion-router-outlet';
    fromEvent(document, 'ionViewDidEnter', { capture: true })
      .pipe(
        // A layout enters before the page in it.
        first(({ target }) => !(target as Element).querySelector(pageStack)),
        // What the page has changed when it entered is drawn first, and its deferred parts. A tab in the
        // background has no frames, and stands complete when the player turns to it.
        switchMap(() => (document.hidden ? of(null) : new Promise(requestAnimationFrame))),
        delay(0),
        takeUntilDestroyed(),
      )
      .subscribe(uncoverFirstPage);
    // The desktop's promotions are in no stack that would tell when they enter.
    afterRenderEffect(() => {
      this.shownPage();
      if (!this.ready() || !firstScreenStands() || !this.router.navigated) return;
      if (!document.querySelector(pageStack)) uncoverFirstPage();
    });
  }

  private settleOnPhone(): void {
    void this.nativeBridge.lockOrientation('portrait');
    followBackKey();
    const wait = this.utilsService.isIosApplication() ? splashMs.ios : splashMs.others;
    this.utilsService
      .platformReadyObs()
      .pipe(delay(wait), takeUntilDestroyed())
      .subscribe(() => void this.nativeBridge.hideAnimatedSplash());
  }

  private preloadScreens(): void {
    this.router.events
      .pipe(
        filter((event) => event instanceof NavigationStart),
        takeUntilDestroyed(),
      )
      .subscribe(({ url }) => preloadScreen(url));
    // On whatever page a visit begins, the offer is the most likely next one.
    afterFirstScreen(() => preloadScreen(AppNavigationRoutes.OFFER));
  }

  /**
   * Odds and the banner of the start page report the first screen themselves. Any other page counts as shown
   * once it is drawn.
   */
  private reportOtherPages(): void {
    effect(() => {
      const { showsOdds, opensWithBanner } = this.shownPage();
      if (!this.ready() || !this.router.navigated || showsOdds || opensWithBanner) return;
      requestAnimationFrame(reportFirstScreen);
    });
  }

  private followPages(): void {
    this.router.events
      .pipe(
        filter((event) => event instanceof NavigationEnd),
        takeUntilDestroyed(),
      )
      .subscribe(({ urlAfterRedirects }) => {
        // A player who taps a link in the footer has scrolled the desktop frame down to it.
        this.frame()?.nativeElement.scrollTo(0, 0);
        const language = this.localeStateService.getLocale();
        const isBetting = isBettingPath(urlAfterRedirects, language);
        this.ticketHandlerService.sendShowFloatingTicketEvent(isBetting);
      });
  }
}
