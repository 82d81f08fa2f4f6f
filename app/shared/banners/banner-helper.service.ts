import { inject, InjectionToken, Injector, Service, Type } from '@angular/core';
import { Router } from '@angular/router';
import { linkIn } from '../../platform/base/outside/outside-address';
import { LocaleStateService } from '../../platform/base/page/locale-state.service';
import { translatePath } from '../../platform/base/page/route-words';
import { AuthStateService } from '../../platform/base/session/auth-state.service';
import type { CasinoGame } from '../../platform/casino/casino-game';
import type { BannerEntry } from '../../platform/content/banner-image';
import { awaitedPart } from '../client-parts';
import { TerminalPageToken } from '../kiosk/terminal-page-token';
import { InAppBrowserService } from '../links/in-app-browser.service';

interface GameLauncher {
  start(game: CasinoGame, demo: boolean): void;
}

/** Starts casino games. Their area provides it. */
export const GameLauncherToken = new InjectionToken<() => Promise<Type<GameLauncher>>>(
  'game launcher',
);

/** Opens what a banner of the operator leads to. */
@Service()
export class BannerHelperService {
  private readonly injector = inject(Injector);
  private readonly router = inject(Router);
  private readonly authStateService = inject(AuthStateService);
  private readonly localeStateService = inject(LocaleStateService);
  private readonly inAppBrowserService = inject(InAppBrowserService);
  private readonly findTerminalPage = inject(TerminalPageToken);

  /** A banner with a link and a game opens the link. Many banners have neither. */
  async imageClicked({ iImage, casinoGame }: BannerEntry): Promise<void> {
    if (this.findTerminalPage) {
      const page = this.findTerminalPage(iImage.externalLink ?? '');
      if (page) await this.router.navigateByUrl(page);
    } else if (iImage.externalLink) await this.openLink(iImage.externalLink, iImage.target);
    else if (casinoGame) await this.gameLogin(casinoGame);
  }

  /** Without a login, only games that can be played for fun open. */
  async gameLogin(game: CasinoGame): Promise<void> {
    const demo = !this.authStateService.isAuthenticated();
    if (demo && !game.demoAvailable) return;
    const launcher = await awaitedPart(this.injector.get(GameLauncherToken)());
    this.injector.get(launcher).start(game, demo);
  }

  /**
   * Opens a path that is written in any language of the client. It is translated into the
   * player's language first.
   */
  async processPageNavigation(path: string): Promise<void> {
    await this.router.navigateByUrl(translatePath(path, this.localeStateService.getLocale()));
  }

  private async openLink(
    externalLink: string,
    target: BannerEntry['iImage']['target'],
  ): Promise<void> {
    const link = linkIn(this.localeStateService.getLocale(), externalLink);
    if (target === 'INTERNAL') await this.processPageNavigation(link);
    else if (target === 'POP_UP') await this.inAppBrowserService.openExternalLinkInModal(link);
    else await this.inAppBrowserService.openExternalLinkInDefaultBrowser(link);
  }
}
