/*
 * Hands each game to `GameplayService` and hears what becomes of it only on that service's
 * streams. `start` therefore gives its caller no result: a demand for a login, a game page to
 * open, an address for the browser, an alert and a kick-out each come through a stream of their
 * own, which the constructor ties to one private method or to the in-app browser service. Because
 * the streams belong to the shared `GameplayService`, starts that did not go through `start` are
 * answered here too, once this service has been created.
 */
import { inject, Service } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { waitsForApproval } from '../../platform/account/player-records';
import { UserInfoService } from '../../platform/account/user-info.service';
import { DomainService } from '../../platform/base/configuration/domain.service';
import { fillPath, toUrlSegment } from '../../platform/base/page/url-segment';
import type { CasinoGame } from '../../platform/casino/casino-game';
import { providerOf } from '../../platform/casino/game-providers';
import { GameKickOutReason, type GameOpenRequest } from '../../platform/casino/game-start';
import { GameplayService } from '../../platform/casino/gameplay.service';
import { DialogService } from '../../shared/dialogs/dialog.service';
import { InAppBrowserService } from '../../shared/links/in-app-browser.service';
import { UtilsService } from '../../shared/platform-checks/utils.service';
import { playerText } from '../../shared/player-text';
import { FinishRegistrationService } from '../../shared/player/finish-registration.service';
import { LoginHandlerService } from '../../shared/player/login-handler.service';
import { UserProfileService } from '../../shared/player/user-profile.service';
import { AppNavigationRoutes } from '../../shared/routes/app-navigation-routes';
import { LobbyHandlerService } from '../state/lobby-handler.service';

/**
 * Starts the games of tiles and banners, and answers what the platform says about any start: the player has to
 * log in, the game page opens, or he reads why the game does not start.
 */
@Service()
export class GameLaunchService {
  private readonly navController = inject(NavController);
  private readonly text = playerText();
  private readonly domainService = inject(DomainService);
  private readonly gameplayService = inject(GameplayService);
  private readonly userInfoService = inject(UserInfoService);
  private readonly userProfileService = inject(UserProfileService);
  private readonly finishRegistrationService = inject(FinishRegistrationService);
  private readonly loginHandlerService = inject(LoginHandlerService);
  private readonly lobbyHandlerService = inject(LobbyHandlerService);
  private readonly dialogService = inject(DialogService);
  private readonly inAppBrowserService = inject(InAppBrowserService);
  private readonly utilsService = inject(UtilsService);

  constructor() {
    const { loginObservable, openGameSubject, browserObservable, alertObservable } =
      this.gameplayService;
    // Nothing ends these subscriptions, so they last as long as the service. A second instance on
    // the same `GameplayService` would open each game page and each dialog twice.
    loginObservable.subscribe((opensLogin) => this.askForLogin(opensLogin));
    openGameSubject.subscribe((request) => this.openGameDisplay(request));
    browserObservable.subscribe(
      ({ url }) => void this.inAppBrowserService.openExternalLinkInDefaultBrowser(url),
    );
    alertObservable.subscribe(({ message }) => this.openMessageDialog(message));
    this.gameplayService.gameKickOutObservable.subscribe(({ reason }) => {
      // Only `userInfoNull` leads to a reload. Whatever other reason arrives, including one added
      // to the enum later, ends in the dialog about the registration.
      if (reason === GameKickOutReason.userInfoNull) this.presentReloadPageAlert();
      else this.presentFinishRegistrationAlert();
    });
  }

  /**
   * Both copies of `demo` come from the same parameter, so the argument and the object cannot
   * disagree.
   */
  start(casinoGame: CasinoGame, demo: boolean, imgUrl?: string): void {
    this.gameplayService.startProvider(demo, { casinoGame, demo, imgUrl });
  }

  /** Until the registration is finished, the player can play for fun only. */
  async goToFinishRegistration(choice?: { offersChoice: boolean }): Promise<void> {
    const player = await this.userInfoService.getIUserInfo();
    // A missing player does not match here and goes on to the other branch, so
    // `FinishRegistrationService` has to accept a player that is null or undefined.
    if (player?.registrationStatus === waitsForApproval) {
      await this.userProfileService.checkAdministrationApproval();
    } else {
      await this.finishRegistrationService.goToFinishRegistration(player, choice);
    }
  }

  /**
   * With false the player gets only the message and no login form, and nothing is remembered for
   * later.
   */
  private askForLogin(opensLogin: boolean): void {
    if (opensLogin) void this.loginHandlerService.logInToGoOn();
    else this.openMessageDialog(this.text('must_login'));
  }

  private openGameDisplay(request: GameOpenRequest): void {
    const { provider, gid, gameName } = request.casinoGame;
    const places = { provider, gameId: String(gid), gameName: toUrlSegment(gameName) };
    const path = fillPath(AppNavigationRoutes.LOBBY_GAME, places);
    // Both this and the native check must hold. A demo of such a provider leaves the app on a
    // device, while on the web the same demo opens the ordinary game page, as does any game for
    // money.
    const opensBrowser = request.demo && providerOf(request.casinoGame).isFunInBrowser;
    if (opensBrowser && this.utilsService.isNative()) {
      // Outside the app the path alone leads nowhere, so the domain goes in front. The two are
      // joined as they stand, without a slash being added.
      const address = this.domainService.getOvix2Address() + path;
      void this.inAppBrowserService.openExternalLinkInDefaultBrowser(address);
    } else {
      // The lobby is read at the moment of leaving and travels with the request in the navigation
      // state. It is written after the spread, so it wins over a `lobby` that the request might
      // carry.
      const lobby = this.lobbyHandlerService.getLobbyStateSnapshotValue();
      void this.navController.navigateForward(path, { state: { ...request, lobby } });
    }
  }

  /** A game page that could not start closes by itself, and must not take the message with it. */
  private openMessageDialog(message: string): void {
    void this.dialogService.openAlert({ message, backdropDismiss: false, buttons: ['Ok'] });
  }

  /**
   * Refresh is the only button and a tap beside the dialog does not close it. The reload starts
   * the whole app again, so nothing kept in memory survives it.
   */
  private presentReloadPageAlert(): void {
    void this.dialogService.openAlert({
      header: this.text('user.session_expired'),
      subHeader: this.text('global.reload_page'),
      backdropDismiss: false,
      buttons: [{ text: this.text('global.refresh'), handler: () => location.reload() }],
    });
  }

  private presentFinishRegistrationAlert(): void {
    void this.dialogService.openAlert({
      subHeader: this.text('casino.unfinished_registration'),
      buttons: [
        {
          text: this.text('registration.finish_registration'),
          // `void` drops the promise, so the dialog does not wait for the registration.
          // `offersChoice` is not read in this service but passed on to
          // `FinishRegistrationService`.
          handler: () => void this.goToFinishRegistration({ offersChoice: true }),
        },
      ],
    });
  }
}
