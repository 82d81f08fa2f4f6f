import { Component, inject, input } from '@angular/core';
import { LoginHandlerService } from '../../account/login/login-handler.service';
import { AuthStateService } from '../../platform/base/auth-state.service';
import { ViewTypeService } from '../../platform/base/view-type.service';
import { type CasinoGame, gameKey } from '../../platform/casino/casino-game';
import { CasinoGameExternalImageService } from '../../platform/casino/casino-game-external-image.service';
import { BannerHelperService } from '../../shared/banners/banner-helper.service';
import { takeOverClick } from '../../shared/links/take-over-click';

/** The games that count for a tournament. */
@Component({
  selector: 'tq-tournament-games',
  template: `
    @for (game of games(); track game.gameId + '-' + game.provider) {
      <a [href]="'/' + bannerHelperService.getGamePath(game)" (click)="open($event, game)">
        @if (casinoImages().get(gameKey(game)); as picture) {
          <img alt="" [src]="picture" />
        } @else {
          <i class="icon-casino-tournament" aria-hidden="true"></i>
        }
        <span>{{ game.gameName }}</span>
      </a>
    }
  `,
  styleUrl: './tournament-games.component.css',
  host: {
    class: 'scroll-x',
    '[class.desktop]': 'viewTypeService.isViewTypeDesktop()',
    '[class.inactive-overlay]': '!isActive()',
    '[inert]': '!isActive()',
  },
})
export class TournamentGamesComponent {
  private readonly authStateService = inject(AuthStateService);
  private readonly loginHandlerService = inject(LoginHandlerService);
  protected readonly bannerHelperService = inject(BannerHelperService);
  protected readonly viewTypeService = inject(ViewTypeService);

  readonly games = input.required<CasinoGame[]>();
  /** Games cannot be opened before and after the tournament. */
  readonly isActive = input.required<boolean>();

  protected readonly gameKey = gameKey;
  protected readonly casinoImages = inject(CasinoGameExternalImageService).addresses;

  /** A game that can only be played for money asks for a login first, and opens after it. */
  protected open(event: MouseEvent, game: CasinoGame): void {
    if (!takeOverClick(event)) return;
    const mayOpen = game.demoAvailable || this.authStateService.isAuthenticated();
    void (mayOpen
      ? this.bannerHelperService.gameLogin(game)
      : this.loginHandlerService.openLoginModal(this.bannerHelperService.getGamePath(game)));
  }
}
