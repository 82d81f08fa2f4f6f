import { Location } from '@angular/common';
import { inject, InjectionToken, Injector, Service } from '@angular/core';
import { Data, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslateService } from '@ngx-translate/core';
import { filter, firstValueFrom, map, Subject, withLatestFrom } from 'rxjs';
import { AuthService } from '../../platform/account/auth.service';
import { AuthenticatedGuard, LoginState } from '../../platform/account/authenticated.guard';
import { FormPersisterService } from '../../platform/account/form-persister.service';
import { AuthError, LoginService } from '../../platform/account/login.service';
import type { PushTopicEvent } from '../../platform/account/notification-records';
import { GlobalConfig } from '../../platform/base/configuration/global-config';
import { ScriptLoaderService } from '../../platform/base/outside/script-loader.service';
import { HomeNavigationToken } from '../../platform/base/page/home-navigation';
import { AuthStateService } from '../../platform/base/session/auth-state.service';
import { CurrentPlayerService } from '../../platform/base/session/current-player.service';
import { NativeBridge } from '../../platform/native/native-bridge';
import { afterFirstScreen } from '../after-first-screen';
import { awaitedPart } from '../client-parts';
import { DialogService } from '../dialogs/dialog.service';
import { PathDialogService } from '../dialogs/path-dialog.service';
import { KioskHandlerService } from '../kiosk/kiosk-handler.service';
import { CoverEntryService } from '../links/cover-entry.service';
import { AppNavigationRoutes } from '../routes/app-navigation-routes';
import { deepestRoute } from '../routes/deepest-route';
import { pageIsOpen } from '../routes/page-is-open';
import { isStartScreen } from '../routes/start-screens';
import { PlayerDialogsToken } from './player-dialogs';

/** Path of the page on which the player starts, "" when it is not known yet. The shell provides it. */
export const StartPageRouteToken = new InjectionToken<() => string>('route of the start page');

const toastMs = 8000;

/** Opens login and registration from anywhere, and leads on when a player has come or gone. */
@Service()
export class LoginHandlerService {
  private readonly injector = inject(Injector);
  private readonly router = inject(Router);
  private readonly location = inject(Location);
  private readonly navController = inject(NavController);
  private readonly translateService = inject(TranslateService);
  private readonly authService = inject(AuthService);
  private readonly authStateService = inject(AuthStateService);
  private readonly currentPlayerService = inject(CurrentPlayerService);
  private readonly loginService = inject(LoginService);
  private readonly formPersisterService = inject(FormPersisterService);
  private readonly scriptLoaderService = inject(ScriptLoaderService);
  private readonly nativeBridge = inject(NativeBridge);
  private readonly dialogService = inject(DialogService);
  private readonly pathDialogService = inject(PathDialogService);
  private readonly coverEntryService = inject(CoverEntryService);
  private readonly kioskHandlerService = inject(KioskHandlerService);
  private readonly registrationModalOpen = new Subject<void>();

  /** Call it once, after start-up has subscribed to the same events, so that start-up reloads first. */
  init(): void {
    this.loginService
      .authErrorObservable()
      // Status "1" means that the account is not activated yet. The login dialog itself tells the player.
      .pipe(filter(({ errorStatus }) => errorStatus !== '1'))
      .subscribe((error) => this.showError(error));
    this.loginService.getFcmObservable().subscribe((event) => this.followPushTopic(event));
    this.loginService
      .authProcessFinishedObservable()
      .subscribe((event) => this.welcome(event?.redirectUrl));
    this.loginService
      .ticketNotificationModalObservable()
      .subscribe((uuid) => void this.openTicketNotificationModal(uuid));
    this.loginService.logoutProcessFinishedObservable().subscribe(() => this.takeLeave());
    this.followSessionsElsewhere();
    this.pathDialogService.wayBack
      .pipe(filter((path) => path === AppNavigationRoutes.REGISTRATION))
      .subscribe(() => {
        if (!this.authStateService.isAuthenticated()) void this.openRegistrationModal();
      });
    afterFirstScreen(() => void this.fetchAhead());
  }

  /**
   * Opens `redirectUrl`, a path of this client, after the login. Without it, the start page that the player has
   * chosen opens, and who has chosen none stays on his page. On a betting-shop terminal he logs in with his card.
   */
  openLoginModal(redirectUrl = this.askedPlace()): Promise<void> {
    if (this.kioskHandlerService.isKioskMode()) return this.askToLogIn('ticket.insert_card');
    const options = {
      component: this.injector.get(PlayerDialogsToken).login(),
      componentProps: { redirectUrl },
      cssClass: 'custom-modal login-modal',
    };
    const state: LoginState = { redirectUrl, page: this.pageBefore() };
    return this.pathDialogService.open(AppNavigationRoutes.LOGIN, options, state);
  }

  /** For what needs a login, such as a bet or a payment. The player goes on with it afterwards. */
  logInToGoOn(): Promise<void> {
    return this.openLoginModal(this.placeToGoOn());
  }

  async openRegistrationModal(): Promise<void> {
    const options = {
      component: this.injector.get(PlayerDialogsToken).registration(),
      cssClass: 'custom-modal registration-modal',
    };
    // On the registration dialog the player can go back to the login, which then needs these paths.
    const state: LoginState = { redirectUrl: this.askedPlace(), page: this.pageBefore() };
    // The home page, which then opens, takes the entry of the page and not that of the login dialog.
    await this.coverEntryService.close();
    await this.pathDialogService.open(AppNavigationRoutes.REGISTRATION, options, state);
    this.registrationModalOpen.next();
  }

  /** Shows one of the player's tickets. */
  async openTicketNotificationModal(uuid: string): Promise<void> {
    const { TicketDialogService } = await awaitedPart(import('./ticket-dialog.service'));
    await this.injector.get(TicketDialogService).open(uuid);
  }

  /** Where the player goes on with what he was doing: what the page has asked the login for, else the page itself. */
  placeToGoOn(): string {
    return this.askedPlace() || this.pageBefore();
  }

  /** What the page has asked the login for. Who reads a match goes on with it. */
  private askedPlace(): string {
    const { redirectUrl } = this.loginState();
    return redirectUrl || (isMatch(deepestRoute(this.router).data) ? this.pageBefore() : '');
  }

  /** Home, login and registration are no place to stay: from there it is "". */
  private pageBefore(): string {
    const isStart = isStartScreen(deepestRoute(this.router).data);
    return this.loginState().page ?? (isStart ? '' : this.pathDialogService.getScreenPath());
  }

  /** Follows sessions that the server or another tab ends or begins. */
  private followSessionsElsewhere(): void {
    const { ended, changedOutside } = this.authStateService;
    // When the change is told, the player's record is already forgotten.
    const lastPlayer = ended.pipe(map(() => this.currentPlayerService.uuid.get()));
    changedOutside
      .pipe(
        filter(() => !this.authStateService.isAuthenticated()),
        withLatestFrom(lastPlayer),
      )
      .subscribe(([, player]) => void this.endVisit(player));
    this.authService
      .getReloadSubject()
      .pipe(filter(() => this.authStateService.isAuthenticated()))
      .subscribe(() => this.followLoginElsewhere());
  }

  private loginState(): Partial<LoginState> {
    return this.location.getState() ?? {};
  }

  /** The message is gone as soon as a player is logged in, wherever he did that. */
  private async askToLogIn(key: string): Promise<void> {
    const { changes } = this.authStateService;
    // Waits from here on, because the player may be faster than the code of the message.
    const login = firstValueFrom(
      changes.pipe(filter(() => this.authStateService.isAuthenticated())),
    );
    const message = this.translateService.instant(key) as string;
    const toast = await this.dialogService.openToast({ message, duration: toastMs });
    void login.then(() => toast.dismiss());
  }

  private async fetchAhead(): Promise<void> {
    if (this.authStateService.isAuthenticated() || this.kioskHandlerService.isKioskMode()) return;
    const { login, registration } = this.injector.get(PlayerDialogsToken);
    const files = [this.dialogService.prepare(), login(), registration()];
    // A file that fails to load here is requested again when the player needs it.
    await Promise.allSettled(files);
  }

  private showError({ title, message }: AuthError): void {
    void this.dialogService.openAlert({ header: title, message, buttons: ['Ok'] });
  }

  private followPushTopic({ type, topic }: PushTopicEvent): void {
    const answer =
      type === 'SUBSCRIBE'
        ? this.nativeBridge.subscribeToTopic(topic)
        : this.nativeBridge.unsubscribeFromTopic(topic);
    // A failure is not worth telling: the player only misses the operator's push messages.
    answer.catch((error: unknown) => console.warn(error));
  }

  private welcome(redirectUrl?: string): void {
    this.formPersisterService.clear('REGISTER');
    if (redirectUrl && isOwnPath(redirectUrl) && this.isForThisPlayer()) {
      this.goOnTo(redirectUrl);
      return;
    }
    const page = this.pageBefore();
    if (page && !GlobalConfig.homePageConfig) {
      this.goOnTo(page);
      return;
    }
    const startPage = this.injector.get(StartPageRouteToken)();
    if (!startPage) return;
    // For a player, the page for visitors only leads on to this one. So it takes its place, and Back leads to another.
    const openStart = () => this.navController.navigateBack(startPage, { replaceUrl: !page });
    void this.coverEntryService.close().then(openStart);
  }

  /** The page may have asked for the login that has now happened in another tab. */
  private followLoginElsewhere(): void {
    const { redirectUrl, page } = this.loginState();
    const place = redirectUrl || page;
    if (place && this.isForThisPlayer()) this.goOnTo(place);
  }

  /** The place to go on to may be where another player's session has ended. */
  private isForThisPlayer(): boolean {
    const { player } = this.loginState();
    return !player || player === this.currentPlayerService.uuid.get();
  }

  private goOnTo(path: string): void {
    if (path === this.pathDialogService.getScreenPath()) return;
    // Replaces the page that only asked for the login, so that the browser's back button skips it.
    const replacePage = () => this.navController.navigateForward(path, { replaceUrl: true });
    void this.coverEntryService.close().then(replacePage);
  }

  private takeLeave(): void {
    void this.injector.get(HomeNavigationToken).goHome('back');
    this.scriptLoaderService.logoutFastTrackScript();
  }

  /**
   * The server or another tab has ended the session. The player leaves his page only when it needs a login,
   * and his next login leads him back to it.
   */
  private async endVisit(player: string | undefined): Promise<void> {
    this.scriptLoaderService.logoutFastTrackScript();
    const isKiosk = this.kioskHandlerService.isKioskMode();
    void this.askToLogIn(isKiosk ? 'account.card_session_ended' : 'account.session_ended');
    // A page that is still loading was let in with the old session.
    await pageIsOpen(this.router);
    const needsLogin = deepestRoute(this.router).routeConfig?.canActivate?.includes(
      AuthenticatedGuard,
    );
    if (!needsLogin || this.authStateService.isAuthenticated()) return;
    const state: LoginState = { redirectUrl: this.pathDialogService.getScreenPath(), player };
    await this.coverEntryService.close();
    // Takes the place of the page, which would only ask for a login on the way back.
    await this.navController.navigateBack(AppNavigationRoutes.HOME, { replaceUrl: true, state });
  }
}

function isOwnPath(path: string): boolean {
  return !/^([a-z][a-z\d+.-]*:|[/\\]{2})/i.test(path);
}

const isMatch = ({ title }: Data): boolean => /\/match$/.test(String(title));
