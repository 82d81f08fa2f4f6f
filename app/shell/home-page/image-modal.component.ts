import { Component, inject, input } from '@angular/core';
import { Router } from '@angular/router';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { TranslatePipe } from '@ngx-translate/core';
import { AuthStateService } from '../../platform/account/auth-state.service';
import { CasinoGame } from '../../platform/casino/casino-game';
import { BannerEntry } from '../../platform/start-up/banner-image';
import { LocaleStateService } from '../../platform/start-up/locale-state.service';
import { TranslationsService } from '../../platform/start-up/translations.service';
import { fillPath, toUrlSegment } from '../../platform/start-up/url-segment';
import { DialogCloseComponent } from '../../shared/dialogs/dialog-close/dialog-close.component';
import { InAppBrowserService } from '../../shared/links/in-app-browser.service';
import { AppNavigationRoutes } from '../../shared/routes/app-navigation-routes';

/** The operator's picture of the day; a tap leads to its match, link or game. */
@Component({
  selector: 'tq-image-modal',
  template: `
    <tq-dialog-close class="custom-modal--close-no-toolbar" tqtest="st_loginImageDialog_close" />
    <button type="button" class="promo-image" (click)="follow()">
      <img [src]="imageUrl()" [alt]="'global.more-info' | translate" />
    </button>
  `,
  styleUrl: '../../shared/dialogs/promo-image/promo-image.component.css',
  imports: [DialogCloseComponent, TranslatePipe],
})
export class ImageModalComponent {
  private readonly dialog = inject(IonModalToken);
  private readonly router = inject(Router);
  private readonly authStateService = inject(AuthStateService);
  private readonly localeStateService = inject(LocaleStateService);
  private readonly translationsService = inject(TranslationsService);
  private readonly inAppBrowserService = inject(InAppBrowserService);

  readonly imageUrl = input.required<string>();
  readonly image = input.required<BannerEntry>();

  protected async follow(): Promise<void> {
    await this.dialog.dismiss();
    const { iImage, casinoGame } = this.image();
    if (iImage.matchId) await this.openMatch(iImage.matchId, iImage.sport ?? '');
    else if (iImage.externalLink) await this.openLink(iImage.externalLink, iImage.target);
    else if (casinoGame && (this.authStateService.isAuthenticated() || casinoGame.demoAvailable)) {
      await this.openGame(casinoGame);
    }
  }

  private openMatch(matchId: number, sport: string): Promise<boolean> {
    return this.open(AppNavigationRoutes.OFFER_PREMATCH_SPECIAL, {
      sport: toUrlSegment(this.translationsService.getSportName(sport) ?? sport),
      sportId: sport,
      league: 'leagueName',
      leagueId: 'leagueId',
      specialWord: 'special',
      matchHomeAway: 'team1-v-team2',
      matchCode: String(matchId),
    });
  }

  private openGame({ provider, gid, gameName }: CasinoGame): Promise<boolean> {
    return this.open(AppNavigationRoutes.LOBBY_GAME, {
      provider,
      gameId: String(gid),
      gameName: toUrlSegment(gameName),
    });
  }

  private open(template: string, values: Record<string, string>): Promise<boolean> {
    return this.router.navigateByUrl(fillPath(template, values));
  }

  private async openLink(
    externalLink: string,
    target: BannerEntry['iImage']['target'],
  ): Promise<void> {
    const link = externalLink.replace('$lang$', this.localeStateService.getLocale());
    if (target === 'INTERNAL') await this.router.navigateByUrl(link);
    else if (target === 'POP_UP') await this.inAppBrowserService.openExternalLinkInModal(link);
    else await this.inAppBrowserService.openExternalLinkInDefaultBrowser(link);
  }
}
