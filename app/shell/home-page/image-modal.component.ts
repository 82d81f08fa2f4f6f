import { Component, inject, input } from '@angular/core';
import { Router } from '@angular/router';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { TranslatePipe } from '@ngx-translate/core';
import { fillPath, toUrlSegment } from '../../platform/base/page/url-segment';
import { BannerEntry } from '../../platform/content/banner-image';
import { TranslationsService } from '../../platform/start-up/translations.service';
import { BannerHelperService } from '../../shared/banners/banner-helper.service';
import { DialogCloseComponent } from '../../shared/dialogs/dialog-close/dialog-close.component';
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
  private readonly translationsService = inject(TranslationsService);
  private readonly bannerHelperService = inject(BannerHelperService);

  readonly imageUrl = input.required<string>();
  readonly image = input.required<BannerEntry>();

  protected async follow(): Promise<void> {
    await this.dialog.dismiss();
    const { matchId, sport = '' } = this.image().iImage;
    if (matchId) await this.openMatch(matchId, sport);
    else await this.bannerHelperService.imageClicked(this.image());
  }

  private openMatch(matchId: number, sport: string): Promise<boolean> {
    const path = fillPath(AppNavigationRoutes.OFFER_PREMATCH_SPECIAL, {
      sport: toUrlSegment(this.translationsService.getSportName(sport) ?? sport),
      sportId: sport,
      league: 'leagueName',
      leagueId: 'leagueId',
      specialWord: 'special',
      matchHomeAway: 'team1-v-team2',
      matchCode: String(matchId),
    });
    return this.router.navigateByUrl(path);
  }
}
