import { Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { map, of, switchMap } from 'rxjs';
import { toUrlSegment } from '../../platform/base/url-segment';
import type { GameOpenRequest } from '../../platform/casino/game-start';
import { LobbyService } from '../../platform/casino/lobby.service';
import { CasinoGameWrapperComponent } from './casino-game-wrapper.component';

/** The page of a casino game. */
@Component({
  selector: 'tq-lobby-game-view',
  template: `
    <ion-content [scrollY]="false">
      @if (found(); as found) {
        <tq-casino-game-wrapper [game]="found.game" [demo]="found.demo" />
      }
    </ion-content>
  `,
  styleUrl: './lobby-game-view.component.css',
  imports: [CasinoGameWrapperComponent, IonContent],
})
export class LobbyGameViewComponent {
  private readonly lobbyService = inject(LobbyService);
  private readonly route = inject(ActivatedRoute);

  /** Undefined while the game of the address is being looked up. */
  protected readonly found = toSignal(
    this.route.paramMap.pipe(
      switchMap((params) => {
        const { casinoGame, demo } = (history.state ?? {}) as Partial<GameOpenRequest>;
        if (casinoGame) return of({ game: casinoGame, demo });
        return this.lobbyService.getGameByGid(Number(params.get('gameId'))).pipe(
          map((game) => ({
            // Under a wrong name the address belongs to no game.
            game: game && toUrlSegment(game.gameName) === params.get('gameName') ? game : null,
            demo: undefined,
          })),
        );
      }),
    ),
  );
}
