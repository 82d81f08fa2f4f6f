import {
  afterRenderEffect,
  Component,
  computed,
  effect,
  ElementRef,
  inject,
  input,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { LoginHandlerService } from '../../account/login/login-handler.service';
import { AuthStateService } from '../../platform/base/auth-state.service';
import { pageAddress } from '../../platform/base/outside-address';
import { ViewTypeService } from '../../platform/base/view-type.service';
import type { CasinoGame } from '../../platform/casino/casino-game';
import { CasinoGameExternalImageService } from '../../platform/casino/casino-game-external-image.service';
import type { GameStartState } from '../../platform/casino/game-start';
import { GameplayService } from '../../platform/casino/gameplay.service';
import { LobbyService } from '../../platform/casino/lobby.service';
import { AppNavigationRoutes } from '../../shared/routes/app-navigation-routes';
import { GameJackpotComponent } from '../jackpots/game-jackpot.component';
import { GameLaunchService } from '../launch/game-launch.service';
import { LobbyBreadcrumbsComponent } from '../lobby/lobby-breadcrumbs.component';
import { LobbyHandlerService } from '../state/lobby-handler.service';
import { LobbyNavigationService } from '../state/lobby-navigation.service';
import { RealFullScreenService } from '../state/real-full-screen.service';

/** "unknown": the address belongs to no game. "no-demo": it cannot be played for fun. */
type Obstacle = 'unknown' | 'no-demo' | 'needs-login';

/** A running game with its bar: its frame, or why it does not start. */
@Component({
  selector: 'tq-casino-game-wrapper',
  templateUrl: './casino-game-wrapper.component.html',
  styleUrl: './casino-game-wrapper.component.css',
  imports: [GameJackpotComponent, LobbyBreadcrumbsComponent, TranslatePipe],
})
export class CasinoGameWrapperComponent {
  private readonly router = inject(Router);
  private readonly authStateService = inject(AuthStateService);
  private readonly gameplayService = inject(GameplayService);
  private readonly gameLaunchService = inject(GameLaunchService);
  private readonly lobbyNavigationService = inject(LobbyNavigationService);
  private readonly loginHandlerService = inject(LoginHandlerService);
  private readonly realFullScreenService = inject(RealFullScreenService);
  private readonly imageService = inject(CasinoGameExternalImageService);
  protected readonly viewTypeService = inject(ViewTypeService);

  /** null when there is no such game. */
  readonly game = input.required<CasinoGame | null>();
  /** Whether the player has asked to play for fun. Undefined when he came by the address. */
  readonly demo = input<boolean>();

  /** The lobby that the player came from, and leads back to. */
  protected readonly place = inject(LobbyHandlerService).getLobbyStateSnapshotValue();
  private readonly lobbies = toSignal(inject(LobbyService).getILobbiesInfo());
  protected readonly lobby = computed(() => this.lobbies()?.get(this.place?.lobbyCode ?? ''));

  protected readonly running = signal<GameStartState | undefined>(undefined);
  protected readonly obstacle = signal<Obstacle | undefined>(undefined);
  protected readonly picture = computed(() => {
    const casinoGame = this.game();
    return casinoGame && this.imageService.getBackgroundImage({ casinoGame }).slice(4, -1);
  });
  private readonly frame = viewChild<ElementRef<HTMLIFrameElement>>('frame');

  constructor() {
    this.gameplayService
      .navigateObservable()
      .pipe(takeUntilDestroyed())
      .subscribe(({ state }) =>
        state?.url ? this.running.set(state) : this.goBackToLobbyOrHome(),
      );
    effect(() => {
      const game = this.game();
      untracked(() => this.begin(game));
    });
    afterRenderEffect(() => {
      const frame = this.frame()?.nativeElement;
      const page = pageAddress(this.running()?.url ?? '');
      if (frame && page) frame.src = page.href;
    });
  }

  /** The room from which the player came, or the home page. */
  protected goBackToLobbyOrHome(): void {
    const [lobby, lobbies] = [this.lobby(), this.lobbies()];
    if (!lobby || !lobbies) {
      void this.router.navigateByUrl(AppNavigationRoutes.HOME);
      return;
    }
    const { roomCode = null, roomLabel = null, tag = null } = this.place ?? {};
    this.lobbyNavigationService.openLobby(lobby, lobbies, { roomCode, roomLabel, tag });
  }

  protected async logIn(): Promise<void> {
    await this.loginHandlerService.openLoginModal();
  }

  /** A provider who has finished sends the frame back to the client's own address. */
  protected followFrame(frame: HTMLIFrameElement): void {
    try {
      const host = frame.contentWindow?.location.host;
      if (frame.getAttribute('src') && host === location.host) this.goBackToLobbyOrHome();
    } catch {
      // The page of another host cannot be read: the game goes on.
    }
  }

  private begin(game: CasinoGame | null): void {
    const isPlayer = this.authStateService.isAuthenticated();
    const demo = this.demo() ?? !isPlayer;
    if (!game) this.obstacle.set('unknown');
    else if (demo && !game.demoAvailable)
      this.obstacle.set(this.demo() ? 'no-demo' : 'needs-login');
    else {
      const { roomCode, lobbyCode, implementationName, roomLabel } = this.place ?? {};
      this.gameplayService.loginAndStartProvider(
        demo,
        game.provider,
        game,
        roomCode ?? 'overview',
        lobbyCode ?? '',
        implementationName ?? '',
        true,
        roomLabel ?? 'overview',
      );
    }
  }
}
