import { NgComponentOutlet } from '@angular/common';
import { Component, ElementRef, inject, viewChild } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router, RouterOutlet } from '@angular/router';
import { IonApp } from '@ionic/angular/ion-app';
import { combineLatest, delay, filter, map } from 'rxjs';
import { AuthStateService } from '../../platform/account/auth-state.service';
import { NativeBridge } from '../../platform/native/native-bridge';
import { IntegrationFacade } from '../../platform/start-up/integration-facade';
import { LocaleStateService } from '../../platform/start-up/locale-state.service';
import { UrlHelperService } from '../../platform/start-up/url-helper.service';
import { ViewTypeService } from '../../platform/start-up/view-type.service';
import { OfferPage } from '../../prematch/pages/offer-page/offer-page';
import { LastActivityService } from '../../shared/activity/last-activity.service';
import { firstScreenStands, reportFirstScreen } from '../../shared/after-first-screen';
import { UtilsService } from '../../shared/platform-checks/utils.service';
import { AppNavigationRoutes } from '../../shared/routes/app-navigation-routes';
import { deepestRoute } from '../../shared/routes/deepest-route';
import { TicketHandlerService } from '../../ticket/handler/ticket-handler.service';
import { ConnectionNoticeComponent } from '../connection-notice/connection-notice.component';
import { InitializerService } from '../initializer.service';
import { hasNavigationAnimations } from '../navigation-animations';
import { FloatingTicketComponent } from '../floating-ticket/floating-ticket.component';
import { PageStack } from '../page-stack/page-stack';
import { fetchDesktopHighlightsAhead } from '../paths/page-groups';
import { SideMenuService } from '../side-menu/side-menu.service';
import { captureAffiliate } from './affiliate';
import { isBettingPath } from './betting-path';

/** How long the animated splash of the phone shells plays on once the page stands. */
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

  private readonly localeStateService = inject(LocaleStateService);
  private readonly nativeBridge = inject(NativeBridge);
  private readonly utilsService = inject(UtilsService);
  private readonly ticketHandlerService = inject(TicketHandlerService);
  protected readonly showFloatingTicket = toSignal(
    this.ticketHandlerService.getShowFloatingTicketObservable(),
  );
  private readonly frame = viewChild<ElementRef<HTMLElement>>('frame');

  constructor() {
    // Before the first navigation, which would write its own address again.
    captureAffiliate(inject(UrlHelperService));
    this.initializerService.initialize();
    const beginsWithOffer = location.pathname === `/${AppNavigationRoutes.OFFER}`;
    if (beginsWithOffer && this.viewTypeService.isViewTypeDesktop()) fetchDesktopHighlightsAhead();
    inject(LastActivityService).init();
    if (this.utilsService.isApplication()) this.settleOnPhone();
    document.querySelector('.splash-loading-wrap')?.remove();
    this.followPages();
  }

  private settleOnPhone(): void {
    void this.nativeBridge.lockOrientation('portrait');
    const wait = this.utilsService.isIosApplication() ? splashMs.ios : splashMs.others;
    this.utilsService
      .platformReadyObs()
      .pipe(delay(wait), takeUntilDestroyed())
      .subscribe(() => void this.nativeBridge.hideAnimatedSplash());
  }

  private followPages(): void {
    const router = inject(Router);
    const authStateService = inject(AuthStateService);
    router.events
      .pipe(
        filter((event) => event instanceof NavigationEnd),
        takeUntilDestroyed(),
      )
      .subscribe(({ urlAfterRedirects }) => {
        // A link in the footer leaves the desktop frame scrolled down to it.
        this.frame()?.nativeElement.scrollTo(0, 0);
        const language = this.localeStateService.getLocale();
        const isBetting = isBettingPath(urlAfterRedirects, language);
        this.ticketHandlerService.sendShowFloatingTicketEvent(isBetting);
        // The answer to a player's order may be on its way, and does not wait for odds.
        if (isBetting && authStateService.isAuthenticated())
          this.ticketHandlerService.expectEvents();
        const showsOdds = deepestRoute(router).component?.prototype instanceof OfferPage;
        if (!showsOdds) reportFirstScreen();
      });
  }
}
