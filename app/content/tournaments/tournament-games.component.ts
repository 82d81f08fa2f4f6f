/*
 * Lays out one tile for each game, with gameKey as its identity, so that the tiles of games that
 * remain are kept when the list is replaced. While the tournament is not active, inert takes the
 * whole row out of reach of clicks and keyboard.
 */
import { Component, inject, input } from '@angular/core';
import { LobbyGameComponent } from '../../casino/tile/lobby-game.component';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import { type CasinoGame, gameKey } from '../../platform/casino/casino-game';

/** The games that count for a tournament. */
@Component({
  selector: 'tq-tournament-games',
  template: `
    @for (casinoGame of games(); track gameKey(casinoGame)) {
      <tq-lobby-game [game]="{ casinoGame }" />
    }
  `,
  styleUrl: './tournament-games.component.css',
  host: {
    class: 'scroll-x',
    '[class.desktop]': 'viewTypeService.isViewTypeDesktop()',
    '[class.inactive-overlay]': '!isActive()',
    '[inert]': '!isActive()',
  },
  imports: [LobbyGameComponent],
})
export class TournamentGamesComponent {
  protected readonly viewTypeService = inject(ViewTypeService);

  readonly games = input.required<CasinoGame[]>();
  /** Games cannot be opened before and after the tournament. */
  readonly isActive = input.required<boolean>();

  /**
   * A template reaches only members of its class, so the imported function is made one.
   */
  protected readonly gameKey = gameKey;
}
