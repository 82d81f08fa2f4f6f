import { NgComponentOutlet } from '@angular/common';
import { Component, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslatePipe } from '@ngx-translate/core';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import { AuthStateService } from '../../platform/base/session/auth-state.service';
import { IntegrationFacade } from '../../platform/start-up/integration-facade';
import { OfferResetService } from '../../prematch/state/offer-reset.service';
import { takeOverClick } from '../../shared/links/take-over-click';
import { WayBackService } from '../../shared/links/way-back.service';
import { LoginHandlerService } from '../../shared/player/login-handler.service';
import { AppNavigationRoutes } from '../../shared/routes/app-navigation-routes';
import { NavScrollToolbarComponent } from '../nav-scroll-toolbar/nav-scroll-toolbar.component';
import { SideMenuService } from '../side-menu/side-menu.service';
import { EntryDialogsService } from './entry-dialogs.service';
import { NoticesPlaceComponent } from './header-notices/notices-place.component';
import { HeaderPartsService } from './header-parts.service';

/** The header bar at the top of every page. */
@Component({
  selector: 'tq-nav-top',
  templateUrl: './nav-top.component.html',
  styleUrls: ['./header-button.css', './nav-top.component.css'],
  imports: [NavScrollToolbarComponent, NgComponentOutlet, NoticesPlaceComponent, TranslatePipe],
  host: { role: 'banner', '[class.desktop]': 'viewTypeService.isViewTypeDesktop()' },
})
export class NavTopComponent {
  private readonly navController = inject(NavController);
  private readonly loginHandlerService = inject(LoginHandlerService);
  private readonly offerResetService = inject(OfferResetService);
  private readonly sideMenuService = inject(SideMenuService);
  private readonly wayBackService = inject(WayBackService);
  protected readonly parts = inject(HeaderPartsService).parts;
  protected readonly authStateService = inject(AuthStateService);
  protected readonly viewTypeService = inject(ViewTypeService);

  readonly showToolbar = input(false);
  readonly backEnabled = input(false);
  readonly showH1 = input(true);
  /** The title itself, already translated. */
  readonly pageTitle = input<string>();
  /** Icon class before the title. */
  readonly toolbarOptionalIcon = input<string>();
  readonly showGifts = input(false);

  protected readonly integration = toSignal(inject(IntegrationFacade).integration);

  constructor() {
    inject(EntryDialogsService);
  }

  protected toggleSideMenu(): void {
    this.sideMenuService.open();
  }

  protected address(path: 'LANDING_HOME_PAGE' | 'REGISTRATION'): string {
    return `/${AppNavigationRoutes[path]}`;
  }

  protected openHomePage(event: MouseEvent): void {
    if (!takeOverClick(event)) return;
    this.offerResetService.resetOffer();
    void this.navController.navigateForward(AppNavigationRoutes.LANDING_HOME_PAGE);
  }

  protected openLoginModal(): void {
    void this.loginHandlerService.openLoginModal();
  }

  protected openRegistrationModal(event: MouseEvent): void {
    if (takeOverClick(event)) void this.loginHandlerService.openRegistrationModal();
  }

  protected back(): void {
    this.wayBackService.goBack(AppNavigationRoutes.LANDING_HOME_PAGE);
  }
}
