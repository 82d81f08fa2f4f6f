import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { CasinoGame } from '../../platform/casino/casino-game';

/** What is special about a game, in the upper corners of its picture. */
@Component({
  selector: 'tq-game-badges',
  template: `
    @let casinoGame = game();
    @if (casinoGame.usedInJackpot) {
      <span class="left">
        <i class="icon-casino-jackpot" aria-hidden="true"></i>
        <span class="visually-hidden">{{ 'casino.badge_jackpot' | translate }}</span>
      </span>
    }
    @if (casinoGame.inTournament) {
      <span>
        <i class="icon-casino-tournament" aria-hidden="true"></i>
        <span class="visually-hidden">{{ 'casino.badge_tournament' | translate }}</span>
      </span>
    }
    @if (casinoGame.newGame) {
      <span>
        <i class="icon-casino-new" aria-hidden="true"></i>
        <span class="visually-hidden">{{ 'casino.badge_new' | translate }}</span>
      </span>
    }
    @if (casinoGame.favorite) {
      <span>
        <i class="icon-casino-top" aria-hidden="true"></i>
        <span class="visually-hidden">{{ 'casino.badge_top' | translate }}</span>
      </span>
    }
  `,
  styleUrl: './game-badges.component.css',
  imports: [TranslatePipe],
})
export class GameBadgesComponent {
  readonly game = input.required<CasinoGame>();
}
