import { inject, Injector, Service } from '@angular/core';
import { Router } from '@angular/router';
import { UserInfoService } from '../../platform/account/user-info.service';
import { GlobalConfig } from '../../platform/base/configuration/global-config';
import { AuthStateService } from '../../platform/base/session/auth-state.service';
import type { LobbyImplementation } from '../../platform/casino/lobby-info';
import { ToolbarService } from '../../platform/start-up/toolbar.service';
import { whenFirstScreenStands } from '../../shared/after-first-screen';
import { latePart } from '../../shared/client-parts';
import { findStartPage } from './start-page';

/** Greets visitors, activates new accounts and knows the page on which a player starts. */
@Service()
export class HomePageHandlerService {
  private readonly injector = inject(Injector);
  private readonly router = inject(Router);
  private readonly authStateService = inject(AuthStateService);
  private readonly toolbarService = inject(ToolbarService);
  /** Read now, because start-up removes the parameter from the address. */
  private readonly sentByAffiliate = new URLSearchParams(location.search).has('affiliate');

  constructor() {
    // Creating this service restores the player's start page.
    inject(UserInfoService);
  }

  /** Opens the pop-ups that greet a visitor; called again after each login, logout and reload. */
  init(): void {
    if (GlobalConfig.restrictAccess) return;
    whenFirstScreenStands().subscribe(() => this.greet());
  }

  /** The player's page opens meanwhile. What has come of the activation is told on it. */
  activateAccount(id: string, em: string): void {
    latePart(() => import('./account-activation.service')).subscribe(
      ({ AccountActivationService }) =>
        void this.injector.get(AccountActivationService).activate(id, em),
    );
  }

  /** Address of the player's start page; "" when it is not known yet. */
  getRedirectRoute(): string {
    const { path, lobby } = findStartPage(GlobalConfig.homePageConfig);
    const address = this.router.serializeUrl(this.router.parseUrl(path));
    return lobby ? this.openLobby(lobby, address) : address;
  }

  isAuthenticated(): boolean {
    return this.authStateService.isAuthenticated();
  }

  private greet(): void {
    import('./greeting.service').then(
      ({ GreetingService }) =>
        this.injector.get(GreetingService).greet({ sentByAffiliate: this.sentByAffiliate }),
      // The greeting failed to load. The next reload of the client tries again.
      () => undefined,
    );
  }

  /** The list of lobbies may still be loading. The lobby opens when it has arrived. */
  private openLobby(implementation: LobbyImplementation, address: string): string {
    let route = '';
    this.toolbarService.awaitLobbies().subscribe((lobbies) => {
      route = address;
      this.toolbarService.findFirstLobbyImplementationAndOpen(implementation, lobbies);
    });
    return route;
  }
}
