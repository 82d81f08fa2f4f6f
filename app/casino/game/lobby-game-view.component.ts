import { ChangeDetectorRef, Component, computed, effect, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { catchError, EMPTY, from, map, Observable, of, Subject, startWith, switchMap } from 'rxjs';
import { ScriptLoaderService } from '../../platform/base/outside/script-loader.service';
import { HomeNavigationToken } from '../../platform/base/page/home-navigation';
import { toUrlSegment } from '../../platform/base/page/url-segment';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import type { CasinoGame } from '../../platform/casino/casino-game';
import type { GameOpenRequest } from '../../platform/casino/game-start';
import { LobbyService } from '../../platform/casino/lobby.service';
import { TableLimitsService } from '../../platform/casino/table-limits.service';
import { NativeBridge } from '../../platform/native/native-bridge';
import { MetaService } from '../../platform/start-up/meta.service';
import { NotLoadedComponent } from '../../shared/not-loaded/not-loaded.component';
import { UtilsService } from '../../shared/platform-checks/utils.service';
import { CasinoGameWrapperComponent } from './casino-game-wrapper.component';

interface Found {
  /** null when there is no such game. */
  game: CasinoGame | null;
  /** Undefined when the player came by the address. */
  demo?: boolean;
}

/** The page of a casino game. The game runs only while the page is shown. */
@Component({
  selector: 'tq-lobby-game-view',
  template: `
    <ion-content [class.casino-game--content]="!isDesktop()" [scrollY]="false">
      @if (isShown()) {
        @let answer = found();
        @if (!answer) {
          <div class="spin spin--list"></div>
        } @else if (answer === 'failed') {
          <tq-not-loaded text="casino.not_loaded" (tryAgain)="again.next()" />
        } @else {
          <tq-casino-game-wrapper
            [class.nsoft-padding]="isVirtualInIosApp(answer.game)"
            [game]="answer.game"
            [demo]="answer.demo"
          />
        }
      }
    </ion-content>
  `,
  styleUrl: './lobby-game-view.component.css',
  imports: [CasinoGameWrapperComponent, IonContent, NotLoadedComponent],
})
export class LobbyGameViewComponent {
  private readonly changeDetectorRef = inject(ChangeDetectorRef);
  private readonly homeNavigation = inject(HomeNavigationToken);
  private readonly lobbyService = inject(LobbyService);
  private readonly tableLimitsService = inject(TableLimitsService);
  private readonly scriptLoaderService = inject(ScriptLoaderService);
  private readonly nativeBridge = inject(NativeBridge);
  private readonly utilsService = inject(UtilsService);
  private readonly route = inject(ActivatedRoute);
  private readonly viewTypeService = inject(ViewTypeService);

  protected readonly isDesktop = computed(() => this.viewTypeService.isViewTypeDesktop());
  protected readonly isShown = signal(true);
  protected readonly again = new Subject<void>();
  /** Undefined while the game of the address is being looked up. */
  protected readonly found = toSignal(
    this.route.paramMap.pipe(
      switchMap((params) =>
        this.again.pipe(
          startWith(undefined),
          switchMap(() =>
            this.find(Number(params.get('gameId')), params.get('gameName')).pipe(
              // A player who comes back would start the game with the last answer, and once more with the new one.
              startWith(undefined),
            ),
          ),
        ),
      ),
    ),
  );

  constructor() {
    const metaService = inject(MetaService);
    effect(() => {
      const found = this.found();
      if (this.isShown() && found && found !== 'failed')
        metaService.nameChoice([found.game?.gameName]);
    });
  }

  ionViewWillEnter(): void {
    this.isShown.set(true);
    // The rest of the client is made for upright phones.
    if (this.utilsService.isApplication()) void this.nativeBridge.unlockOrientation();
  }

  ionViewWillLeave(): void {
    this.isShown.set(false);
    // A covered page is not redrawn any more, and the game would go on below the next one.
    this.changeDetectorRef.detectChanges();
    if (this.utilsService.isApplication()) void this.nativeBridge.lockOrientation('portrait');
  }

  protected isVirtualInIosApp(game: CasinoGame | null): boolean {
    return ['vg', 'vgs'].includes(game?.type.value ?? '') && this.utilsService.isIosApplication();
  }

  private find(gid: number, name: string | null): Observable<Found | 'failed'> {
    const { casinoGame, demo, imgUrl } = (history.state ?? {}) as Partial<GameOpenRequest>;
    if (casinoGame) {
      if (!demo) this.scriptLoaderService.loadSportradarCasinoGamePreview(casinoGame, imgUrl ?? '');
      return this.withLimits(casinoGame).pipe(map((game) => ({ game, demo })));
    }
    return this.lobbyService.getGameByGid(gid).pipe(
      switchMap((game) => {
        if (!game) return of({ game: null });
        if (toUrlSegment(game.gameName) === name)
          return this.withLimits(game).pipe(map((game) => ({ game })));
        // A wrong name makes it an address that the client has never had.
        void this.homeNavigation.goHome('root');
        return EMPTY;
      }),
      catchError(() => of('failed' as const)),
    );
  }

  /** Banners and addresses bring live tables without their limits. */
  private withLimits(game: CasinoGame): Observable<CasinoGame> {
    if (game.limits) return of(game);
    return from(this.tableLimitsService.fill([game])).pipe(map(([filled]) => filled));
  }
}
