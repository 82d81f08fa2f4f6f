import { Component, computed, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { switchMap } from 'rxjs';
import { hasAnyText } from '../../platform/base/configuration/settings';
import type { BannerEntry } from '../../platform/content/banner-image';
import { ImageService } from '../../platform/content/image.service';
import { BannerHelperService } from '../../shared/banners/banner-helper.service';
import { BannerStripComponent } from '../../shared/banners/banner-strip.component';
import { shownBanners } from '../../shared/banners/shown-banners';
import { DialogService } from '../../shared/dialogs/dialog.service';
import { JackpotBannerComponent } from '../jackpots/jackpot-banner.component';
import { ProviderJackpotBannerComponent } from '../jackpots/provider-jackpot-banner.component';
import { jackpotSlides } from './jackpot-slides';

const winnersClass = 'custom-modal jackpot--popup-winners--modal';

/** The banners of a kind of lobby, with the running jackpots. */
@Component({
  selector: 'tq-lobby-banner',
  template: `
    @if (banners()?.length !== 0) {
      <tq-banner-strip [banners]="banners()" [opener]="imageClicked">
        <ng-template let-banner>
          @if (banner.jackpot) {
            <tq-jackpot-banner class="jackpot-slide" />
          } @else if (banner.egtJackpot) {
            <tq-egt-jackpot class="jackpot-slide" />
          } @else if (banner.faziJackpot) {
            <tq-fazi-jackpot class="jackpot-slide" />
          }
        </ng-template>
      </tq-banner-strip>
    }
  `,
  styleUrl: './lobby-banner.component.css',
  host: { '[class.without-banners]': 'banners()?.length === 0' },
  imports: [BannerStripComponent, JackpotBannerComponent, ProviderJackpotBannerComponent],
})
export class LobbyBannerComponent {
  private readonly imageService = inject(ImageService);
  private readonly bannerHelperService = inject(BannerHelperService);
  private readonly dialogService = inject(DialogService);
  private readonly addJackpots = jackpotSlides();

  /** "classic", "unified", "live" or "virtual" */
  readonly swiperFor = input.required<string>();

  private readonly set = toSignal(
    toObservable(this.swiperFor).pipe(
      switchMap((kind) => {
        if (kind === 'live') return this.imageService.getLiveCasinoImages();
        if (kind === 'virtual') return this.imageService.getVirtualImages();
        return this.imageService.getCasinoImages();
      }),
    ),
  );
  protected readonly banners = computed(() => {
    const set = this.set();
    return set && shownBanners(this.addJackpots(set));
  });

  protected readonly imageClicked = (banner: BannerEntry): void => {
    if (banner.jackpot) {
      if (!hasAnyText('showJackpotWinnersWidget')) return;
      const component = import('../jackpots/winners.component').then(
        (file) => file.WinnersComponent,
      );
      void this.dialogService.openDialog({ component, cssClass: winnersClass });
    } else if (banner.egtJackpot) {
      void this.dialogService.openDialog({
        component: import('../jackpots/egt-jackpot-winners.component').then(
          (file) => file.EgtJackpotWinnersComponent,
        ),
        componentProps: { isModal: true },
        cssClass: winnersClass,
      });
    } else void this.bannerHelperService.imageClicked(banner);
  };
}
