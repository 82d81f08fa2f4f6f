import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { AuthStateService } from '../../platform/base/auth-state.service';
import type { CasinoGame } from '../../platform/casino/casino-game';
import type { BannerEntry } from '../../platform/start-up/banner-image';
import { LocaleStateService } from '../../platform/base/locale-state.service';
import { translatePath } from '../../platform/start-up/route-words';
import { fillPath, toUrlSegment } from '../../platform/base/url-segment';
import { InAppBrowserService } from '../links/in-app-browser.service';
import { AppNavigationRoutes } from '../routes/app-navigation-routes';

/** Where the operator's banners lead. */
@Service()
export class BannerHelperService {
  private readonly router = inject(Router);
  private readonly authStateService = inject(AuthStateService);
  private readonly localeStateService = inject(LocaleStateService);
  private readonly inAppBrowserService = inject(InAppBrowserService);

  /** A link wins over a game; many banners have neither. */
  async imageClicked({ iImage, casinoGame }: BannerEntry): Promise<void> {
    if (iImage.externalLink) await this.openLink(iImage.externalLink, iImage.target);
    else if (casinoGame) await this.gameLogin(casinoGame);
  }

  /** Visitors can play only what has a form for fun. */
  async gameLogin({ provider, gid, gameName, demoAvailable }: CasinoGame): Promise<void> {
    if (!this.authStateService.isAuthenticated() && !demoAvailable) return;
    const places = { provider, gameId: String(gid), gameName: toUrlSegment(gameName) };
    await this.router.navigateByUrl(fillPath(AppNavigationRoutes.LOBBY_GAME, places));
  }

  /** Follows a path that begins with a language and holds its words, in the language of the player. */
  async processPageNavigation(path: string): Promise<void> {
    await this.router.navigateByUrl(translatePath(path, this.localeStateService.getLocale()));
  }

  private async openLink(
    externalLink: string,
    target: BannerEntry['iImage']['target'],
  ): Promise<void> {
    const link = externalLink.replace('$lang$', this.localeStateService.getLocale());
    if (target === 'INTERNAL') await this.processPageNavigation(link);
    else if (target === 'POP_UP') await this.inAppBrowserService.openExternalLinkInModal(link);
    else await this.inAppBrowserService.openExternalLinkInDefaultBrowser(link);
  }
}
