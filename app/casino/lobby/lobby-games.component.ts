import { Component, computed, input } from '@angular/core';
import { gameKey } from '../../platform/casino/casino-game';
import type { LobbyGame } from '../../platform/casino/lobby';
import { LobbyGameComponent } from '../tile/lobby-game.component';

/** Whole rows of three tiles on a phone, and of five on a tablet. */
const BLOCK = 60;

/**
 * The games of a room or a search, in whole rows. With thousands of them in one grid, a phone would stop at every
 * new tile to lay out all the others again, so each block of rows is a grid of its own.
 */
@Component({
  selector: 'tq-lobby-games',
  template: `
    @for (block of blocks(); track $index) {
      <div class="block">
        @for (game of block; track gameKey(game.casinoGame)) {
          <tq-lobby-game [game]="game" [lobbyImplementation]="lobbyImplementation()" />
        }
      </div>
    }
  `,
  styleUrl: './lobby-games.component.css',
  imports: [LobbyGameComponent],
})
export class LobbyGamesComponent {
  readonly games = input.required<LobbyGame[]>();
  readonly lobbyImplementation = input('');

  protected readonly gameKey = gameKey;
  protected readonly blocks = computed(() => {
    const games = this.games();
    const count = Math.ceil(games.length / BLOCK);
    return Array.from({ length: count }, (_, place) =>
      games.slice(place * BLOCK, (place + 1) * BLOCK),
    );
  });
}
