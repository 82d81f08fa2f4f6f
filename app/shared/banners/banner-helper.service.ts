import { inject, Injector, Service } from '@angular/core';
import { Router } from '@angular/router';
import { AuthStateService } from '../../platform/base/session/auth-state.service';
import type { CasinoGame } from '../../platform/casino/casino-game';
import type { BannerEntry } from '../../platform/content/banner-image';
import { awaitedPart } from '../client-parts';
import { TerminalPageToken } from '../kiosk/terminal-page-token';
import { LinkPlace, NavService } from '../links/nav.service';
import { GameLauncherToken } from './game-launcher-token';

const places: Record<NonNullable<BannerEntry['iImage']['target']>, LinkPlace> = {
  EXTERNAL: 'browser',
  POP_UP: 'modal',
  INTERNAL: 'app',
};

/** Opens what a banner of the operator leads to. */
@Service()
export class BannerHelperService {
  private readonly injector = inject(Injector);
  private readonly router = inject(Router);
  private readonly authStateService = inject(AuthStateService);
  private readonly navService = inject(NavService);
  private readonly findTerminalPage = inject(TerminalPageToken);

  /** A banner with a link and a game opens the link. Many banners have neither. */
  async imageClicked({ iImage, casinoGame }: BannerEntry): Promise<void> {
    if (this.findTerminalPage) {
      const page = this.findTerminalPage(iImage.externalLink ?? '');
      if (page) await this.router.navigateByUrl(page);
    } else if (iImage.externalLink) {
      this.navService.openLink(iImage.externalLink, places[iImage.target || 'EXTERNAL']);
    } else if (casinoGame) await this.gameLogin(casinoGame);
  }

  /** Without a login, only games that can be played for fun open. */
  async gameLogin(game: CasinoGame): Promise<void> {
    const demo = !this.authStateService.isAuthenticated();
    if (demo && !game.demoAvailable) return;
    const launcher = await awaitedPart(this.injector.get(GameLauncherToken)());
    this.injector.get(launcher).start(game, demo);
  }
}
