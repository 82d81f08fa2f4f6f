import {
  Component,
  computed,
  DestroyRef,
  effect,
  inject,
  input,
  signal,
  untracked,
} from '@angular/core';
import { takeUntilDestroyed, toObservable, toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { map, merge, of, startWith, Subject, switchMap, take, timer } from 'rxjs';
import { ScriptLoaderService } from '../../platform/base/outside/script-loader.service';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import { AuthStateService } from '../../platform/base/session/auth-state.service';
import type { CasinoGame } from '../../platform/casino/casino-game';
import { providerOf } from '../../platform/casino/game-providers';
import type { GameStartState } from '../../platform/casino/game-start';
import { GameplayService } from '../../platform/casino/gameplay.service';
import { CasinoGameExternalImageService } from '../../platform/content/casino-game-external-image.service';
import { PreviousRouteService } from '../../platform/start-up/previous-route.service';
import { SilentHostComponent } from '../../shared/links/silent-host.component';
import { WayBackService } from '../../shared/links/way-back.service';
import { fullscreenChanges } from '../../shared/platform-checks/fullscreen-changes';
import { UtilsService } from '../../shared/platform-checks/utils.service';
import { AppNavigationRoutes } from '../../shared/routes/app-navigation-routes';
import { GameJackpotComponent } from '../jackpots/game-jackpot.component';
import { JackpotNotificationsService } from '../jackpots/jackpot-notifications.service';
import { JackpotWinModalComponent } from '../jackpots/jackpot-win-modal.component';
import { GameLaunchService } from '../launch/game-launch.service';
import { LobbyBreadcrumbsComponent } from '../lobby/lobby-breadcrumbs.component';
import { lobbyOf } from '../lobby/lobby-of';
import { LobbyHandlerService } from '../state/lobby-handler.service';
import { LobbyNavigationService } from '../state/lobby-navigation.service';
import { RealFullScreenService } from '../state/real-full-screen.service';
import { GameAreaComponent } from './game-area.component';
import { GameBalanceComponent } from './game-balance.component';

/** Why a game does not run, as the player reads it. "unknown": the address belongs to no game. */
type Obstacle = 'unknown' | 'no-demo' | 'needs-login' | 'logged-out' | 'no-limits';

const waysOn: Partial<Record<Obstacle | 'slow', string>> = {
  'no-demo': 'casino.playForReal',
  'needs-login': 'header.login',
  'logged-out': 'header.login',
  slow: 'global.try_again',
};

const ownWinMs = 8000;
const patienceMs = 10_000;

/** A running game with its bar: its frame, or why it does not start. */
@Component({
  selector: 'tq-casino-game-wrapper',
  templateUrl: './casino-game-wrapper.component.html',
  styleUrl: './casino-game-wrapper.component.css',
  imports: [
    GameAreaComponent,
    GameBalanceComponent,
    GameJackpotComponent,
    JackpotWinModalComponent,
    LobbyBreadcrumbsComponent,
    SilentHostComponent,
    TranslatePipe,
  ],
})
export class CasinoGameWrapperComponent {
  private readonly gameplayService = inject(GameplayService);
  private readonly lobbyNavigationService = inject(LobbyNavigationService);
  private readonly realFullScreenService = inject(RealFullScreenService);
  private readonly imageService = inject(CasinoGameExternalImageService);
  private readonly scriptLoaderService = inject(ScriptLoaderService);
  private readonly utilsService = inject(UtilsService);
  private readonly previousRouteService = inject(PreviousRouteService);
  private readonly wayBackService = inject(WayBackService);
  protected readonly authStateService = inject(AuthStateService);
  protected readonly viewTypeService = inject(ViewTypeService);

  /** null when there is no such game. */
  readonly game = input.required<CasinoGame | null>();
  /** Whether the player has asked to play for fun. Undefined when he came by the address. */
  readonly demo = input<boolean>();

  /** The lobby that the player came from, and leads back to. */
  protected readonly place = inject(LobbyHandlerService).getLobbyStateSnapshotValue();
  /** For the path line, which only the desktop has. */
  protected readonly lobby = lobbyOf(
    computed(() => (this.viewTypeService.isViewTypeDesktop() ? this.place : null)),
  );
  /** Empty when there is none, or not any more. */
  private readonly lobbyAddress = computed(() =>
    this.place ? this.lobbyNavigationService.address(this.place) : '',
  );
  /** Key of the text on the way back. Without a lobby it leads to the page before, or to the player's first one. */
  protected readonly backText = computed(() =>
    this.lobbyAddress() ? 'casino.back_to_lobby' : 'global.back',
  );

  /** The start that has been asked for, until it has failed or its session has ended. */
  private readonly asked = signal<{ demo: boolean } | undefined>(undefined);
  protected readonly running = signal<GameStartState | undefined>(undefined);
  protected readonly isLoaded = signal(false);
  /** What the frame shows may be the browser's error page. */
  protected readonly isSilent = signal(false);
  /** The start goes on by itself after the login, but the player may also close the login. */
  private readonly waitsForLogin = computed(
    () =>
      this.asked()?.demo === false && !this.running() && !this.authStateService.isAuthenticated(),
  );
  /** The game is long in coming, or does not come at all. */
  protected readonly isSlow = toSignal(
    toObservable(computed(() => !this.waitsForLogin() && this.asked())).pipe(
      switchMap((asked) =>
        asked
          ? timer(patienceMs).pipe(
              map(() => true),
              startWith(false),
            )
          : of(false),
      ),
    ),
  );
  private readonly foundObstacle = signal<Obstacle | undefined>(undefined);
  protected readonly obstacle = computed(() =>
    this.waitsForLogin() ? 'needs-login' : this.foundObstacle(),
  );
  /** Text of the button with which the player can play after all. */
  protected readonly wayOn = computed(() => waysOn[this.obstacle() ?? 'slow']);
  protected readonly picture = computed(() => {
    const game = this.game();
    return game && this.imageService.getPicture(game);
  });

  private readonly fullscreen = fullscreenChanges.pipe(
    map(() => this.utilsService.isFullScreen()?.id === 'lobby-game-display-fullscreen'),
  );
  /** The browser decides: the player may also leave with Escape. */
  protected readonly isFullscreen = toSignal(this.fullscreen, { initialValue: false });
  protected readonly winClosed = new Subject<void>();
  /** No dialog can be seen over a game in full screen, so it shows the player's win itself. */
  protected readonly ownWin = toSignal(this.followOwnWins(inject(JackpotNotificationsService)));

  constructor() {
    // This service answers the questions that a start brings up, such as a login.
    inject(GameLaunchService);
    this.gameplayService
      .navigateObservable()
      .pipe(takeUntilDestroyed())
      .subscribe(({ state }) => this.startGame(state));
    effect(() => {
      const [game, demo] = [this.game(), this.demo()];
      untracked(() => this.begin(game, demo ?? !this.authStateService.isAuthenticated()));
    });
    // An effect would miss the end when another player takes over in the same moment.
    this.authStateService.ended.pipe(takeUntilDestroyed()).subscribe(() => this.endSession());
    effect(() => {
      const isLoggedIn = this.authStateService.isAuthenticated();
      untracked(() => this.beginAfterLogin(isLoggedIn));
    });
    inject(DestroyRef).onDestroy(() => {
      const game = this.game();
      if (game) this.gameplayService.cancelStart(game);
      this.realFullScreenService.updateDisplayFullScreen(false);
    });
  }

  /** The room from which the player came. Whoever has not been in a lobby came from a tournament or a banner. */
  protected goBackToLobbyOrHome(): void {
    const { previousRouteService } = this;
    const previous = previousRouteService.getPreviousUrl();
    const isFirst = previous === previousRouteService.getCurrentUrl();
    const pageBefore = isFirst ? AppNavigationRoutes.HOME : previous;
    this.wayBackService.leaveFor(this.lobbyAddress() || pageBefore);
  }

  protected toggleFullscreen(screen: Element): void {
    if (this.isFullscreen()) void this.utilsService.closeFullscreen();
    else void this.utilsService.openFullscreen(screen);
  }

  /** A start that did not get through is asked for again. All other ways on lead to a game for money. */
  protected goOn(game: CasinoGame): void {
    this.begin(game, this.asked()?.demo ?? false);
  }

  protected show(isReached: boolean): void {
    this.isLoaded.set(true);
    this.isSilent.set(!isReached);
  }

  private stop(obstacle: Obstacle): void {
    this.running.set(undefined);
    this.isLoaded.set(false);
    this.foundObstacle.set(obstacle);
    // Over a game in full screen, the player would not see the login.
    if (this.isFullscreen()) void this.utilsService.closeFullscreen();
  }

  /** For money, a visitor is asked to log in first. */
  private begin(game: CasinoGame | null, demo: boolean): void {
    const obstacle = this.findObstacle(game, demo);
    this.foundObstacle.set(obstacle);
    this.asked.set(undefined);
    if (game && !obstacle) this.start(game, demo);
  }

  private start(game: CasinoGame, demo: boolean): void {
    this.running.set(undefined);
    this.isLoaded.set(false);
    this.asked.set({ demo });
    this.gameplayService.loginAndStartProvider(demo, game.provider, game, this.lobbyAddress());
    if (!demo) this.scriptLoaderService.loadSportradarCasinoGamePreview(game, '');
  }

  /**
   * A game for money takes no stakes without its session, and shows the money of its player. Its start may still be
   * on the way.
   */
  private endSession(): void {
    const game = this.game();
    if (!game || this.asked()?.demo !== false) return;
    this.gameplayService.cancelStart(game);
    this.asked.set(undefined);
    this.stop(this.running() ? 'logged-out' : 'needs-login');
  }

  private beginAfterLogin(isLoggedIn: boolean): void {
    const waits = ['needs-login', 'logged-out'].includes(this.foundObstacle() ?? '');
    // A visitor has got the game for fun, although he has not asked for that.
    const isForVisitor = this.demo() === undefined && this.asked()?.demo;
    if (isLoggedIn && (waits || isForVisitor)) this.begin(this.game(), false);
  }

  private findObstacle(game: CasinoGame | null, demo: boolean): Obstacle | undefined {
    if (!game) return 'unknown';
    // A player who asks for a fun game never gets the one for money in its place.
    if (demo && !game.demoAvailable) return this.demo() ? 'no-demo' : 'needs-login';
    return !demo && providerOf(game).hasLimits && !game.limits?.length ? 'no-limits' : undefined;
  }

  private startGame(state?: GameStartState): void {
    if (!state?.url) {
      // Without a login the start ends after a while. The player can still log in then.
      if (this.waitsForLogin()) this.foundObstacle.set('needs-login');
      else this.goBackToLobbyOrHome();
      this.asked.set(undefined);
      return;
    }
    this.running.set(state);
    if (this.viewTypeService.isViewTypeMobile()) {
      const isReal = this.realFullScreenService.isEnabledForProvider(state.provider);
      this.realFullScreenService.updateDisplayFullScreen(isReal);
    }
  }

  private followOwnWins(notifications: JackpotNotificationsService) {
    // While something else fills the screen, the win has to wait for its dialog.
    const wins = notifications.getJackpotWinEventObservable().pipe(
      switchMap(({ event }) =>
        merge(
          of(event),
          merge(timer(ownWinMs), this.winClosed).pipe(
            take(1),
            map(() => undefined),
          ),
        ),
      ),
    );
    return this.fullscreen.pipe(switchMap((isFullscreen) => (isFullscreen ? wins : of(undefined))));
  }
}
