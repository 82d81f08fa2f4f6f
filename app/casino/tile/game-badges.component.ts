import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { CasinoGame } from '../../platform/casino/casino-game';

const badges = [
  { mark: 'usedInJackpot', icon: 'icon-casino-jackpot', name: 'casino.badge_jackpot' },
  { mark: 'inTournament', icon: 'icon-casino-tournament', name: 'casino.badge_tournament' },
  { mark: 'newGame', icon: 'icon-casino-new', name: 'casino.badge_new' },
  { mark: 'favorite', icon: 'icon-casino-top', name: 'casino.badge_top' },
] as const;

/** What is special about a game, in the upper corners of its picture. */
@Component({
  selector: 'tq-game-badges',
  template: `
    @for (badge of badges; track badge.mark) {
      @if (game()[badge.mark]) {
        <span [class.left]="badge.mark === 'usedInJackpot'">
          <i [class]="badge.icon" aria-hidden="true"></i>
          <span class="visually-hidden">{{ badge.name | translate }}</span>
        </span>
      }
    }
  `,
  styleUrl: './game-badges.component.css',
  imports: [TranslatePipe],
})
export class GameBadgesComponent {
  readonly game = input.required<CasinoGame>();

  protected readonly badges = badges;
}
