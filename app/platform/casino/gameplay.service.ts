import { HttpClient, HttpErrorResponse } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import {
  catchError,
  defaultIfEmpty,
  defer,
  delay,
  EMPTY,
  filter,
  map,
  Observable,
  of,
  Subject,
  switchMap,
  takeUntil,
  tap,
  timer,
} from 'rxjs';
import { LoginService } from '../account/login.service';
import { UserInfoService } from '../account/user-info.service';
import { DomainService } from '../base/configuration/domain.service';
import { WebsocketService } from '../base/feed/websocket.service';
import {
  loadScript,
  removeScript,
  runsInTime,
  scriptAddress,
} from '../base/outside/outside-scripts';
import { answeredInTime } from '../base/requests/answered-in-time';
import type { OvixResponse } from '../base/requests/ovix-response';
import { AuthStateService } from '../base/session/auth-state.service';
import type { CasinoGame } from './casino-game';
import type { GameDrawing } from './game-providers';
import {
  GameKickOutReason,
  type GameOpenRequest,
  type GameStart,
  type GameStartOrder,
  type GameStartState,
} from './game-start';
import { ProvidersService } from './providers.service';

/** For this long a start goes on by itself after the login that it has asked for. */
const loginPatienceMs = 5 * 60_000;

/** An empty page of the client. With a whole one, a second client would run inside the game's frame. */
const frameReturnPath = '/assets/casino/game-left.html';

/**
 * Decides whether a game may start, and asks the operator for its address. Nothing is returned: each start
 * ends with one event on these streams, and a newer start replaces an older one.
 */
@Service()
export class GameplayService {
  private readonly http = inject(HttpClient);
  private readonly domainService = inject(DomainService);
  private readonly address = `${this.domainService.getAddress()}/casino/starts`;
  private readonly translateService = inject(TranslateService);
  private readonly authStateService = inject(AuthStateService);
  private readonly loginService = inject(LoginService);
  private readonly userInfoService = inject(UserInfoService);
  private readonly providersService = inject(ProvidersService);

  /** True: the player has to log in. The start then goes on by itself. */
  readonly loginObservable = new Subject<boolean>();
  /** The game page has to open. */
  readonly openGameSubject = new Subject<GameOpenRequest>();
  /** The game allows no frame. */
  readonly browserObservable = new Subject<{ url: string; method: 'openExternalLink' }>();
  readonly alertObservable = new Subject<{ message: string }>();
  readonly gameKickOutObservable = new Subject<{ reason: GameKickOutReason }>();

  private readonly navigation = new Subject<{ state?: GameStartState }>();
  private readonly starts = new Subject<Observable<unknown>>();
  /** The game that the last game page has asked for. */
  private asked: CasinoGame | undefined;

  /** An error must end its own start only, and not those that follow. */
  private readonly refuseOnError = <T>(start: Observable<T>): Observable<T> =>
    start.pipe(
      catchError((error: unknown) => {
        console.error('The game did not start', error);
        this.refuse();
        return EMPTY;
      }),
    );

  constructor() {
    inject(WebsocketService)
      .messages('game-kick-out')
      .subscribe(({ reason }) => {
        this.gameKickOutObservable.next({ reason });
        // The game that is open ends.
        this.navigation.next({});
      });
    this.starts.pipe(switchMap((start) => start)).subscribe();
  }

  /** The game of the game page, or an event without an address when it does not start. */
  navigateObservable(): Observable<{ state?: GameStartState }> {
    return this.navigation.asObservable();
  }

  /** For tiles and banners: leads to the game page. */
  startProvider(demo: boolean, request: GameOpenRequest): void {
    const allowed = this.whenAllowed(demo, request.casinoGame).pipe(this.refuseOnError);
    this.starts.next(allowed.pipe(tap(() => this.openGameSubject.next(request))));
  }

  /**
   * For the game page: asks for the game itself. `lobbyPath` is the place in the casino from which the player comes,
   * with a leading "/"; "" without one.
   */
  loginAndStartProvider(
    demo: boolean,
    provider: string,
    game: CasinoGame,
    lobbyPath: string,
  ): void {
    this.asked = game;
    const start = this.whenAllowed(demo, game).pipe(
      switchMap(() => this.requestStart(demo, game, lobbyPath)),
      map(({ url }) => ({ state: { url, provider, gameType: game.type.value } })),
      this.refuseOnError,
      defaultIfEmpty({}),
    );
    this.starts.next(start.pipe(tap((event) => this.navigation.next(event))));
  }

  /**
   * The player has left the page that has asked for this game. Its start would still tell him something on
   * another page, or go on after his next login. A game that another page has asked for since is not touched.
   */
  cancelStart(game: CasinoGame): void {
    if (this.asked === game) this.starts.next(EMPTY);
  }

  /**
   * Has the game at this address drawn by its provider's script. The page already has the element for it, and calls
   * the answer when the game is over: the script would go on running, or be missed on the next page.
   */
  drawGame({ script }: GameDrawing, url: string): () => void {
    const address = scriptAddress(script);
    let isOver = false;
    void runsInTime(loadScript(address, { 'data-game': url })).then((runs) => {
      if (runs || isOver) return;
      this.refuse();
      this.navigation.next({});
    });
    return () => {
      isOver = true;
      removeScript(address);
    };
  }

  /** Completes without a value when the game may not start. The player has been told why. */
  private whenAllowed(demo: boolean, game: CasinoGame): Observable<unknown> {
    const player = demo ? of(true) : this.whenLoggedIn().pipe(switchMap(() => this.mayPlay()));
    return player.pipe(
      filter(Boolean),
      filter(() => this.providersService.isEnabled(game.provider) || this.refuse()),
    );
  }

  private whenLoggedIn(): Observable<unknown> {
    return defer(() => {
      if (this.authStateService.isAuthenticated()) return of(true);
      this.loginObservable.next(true);
      return this.loginService.nextLogin().pipe(
        takeUntil(timer(loginPatienceMs)),
        // The login leads the player on to a page first.
        delay(0),
      );
    });
  }

  private async mayPlay(): Promise<boolean> {
    const player = await this.userInfoService.getIUserInfo();
    if (player && player.registrationStatus === null) return true;
    const reason = player
      ? GameKickOutReason.registrationNotFinished
      : GameKickOutReason.userInfoNull;
    this.gameKickOutObservable.next({ reason });
    return false;
  }

  private requestStart(
    demo: boolean,
    { gid, limits, selectedLimitId }: CasinoGame,
    lobbyPath: string,
  ): Observable<GameStart> {
    const order: GameStartOrder = {
      gid,
      demo,
      limitId: selectedLimitId ?? limits?.[0]?.limitID,
      frameReturnUrl: location.origin + frameReturnPath,
      // An app's own address works only inside the app.
      lobbyUrl: this.domainService.getOvix2Address() + lobbyPath.slice(1),
    };
    return answeredInTime(this.http.post<OvixResponse<GameStart>>(this.address, order)).pipe(
      switchMap(({ message, data }) => {
        if (!data) {
          this.refuse(message);
          // The provider may have been switched off a moment ago. Then his games leave the lists.
          this.providersService.pollEnabledProviders();
        } else if (!data.opensOutside) return of(data);
        else this.browserObservable.next({ url: data.url, method: 'openExternalLink' });
        return EMPTY;
      }),
      catchError((error: unknown) => {
        if (error instanceof HttpErrorResponse && error.status === 401) {
          this.gameKickOutObservable.next({ reason: GameKickOutReason.userInfoNull });
        } else this.refuse(this.translateService.instant('account.no_answer') as string);
        return EMPTY;
      }),
    );
  }

  private refuse(
    message = this.translateService.instant('casino.game_unavailable') as string,
  ): false {
    this.alertObservable.next({ message });
    return false;
  }
}
