import { Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import type { BannerEntry } from '../../platform/content/banner-image';
import { ImageService } from '../../platform/content/image.service';
import { bannerCheck, bannerOpener } from './banner-opener';
import { BannerStripComponent } from './banner-strip.component';
import { shownBanners } from './shown-banners';

const SLIDES_PER_VIEW = { MOBILE: 1, DESKTOP: 3.2 };

/** The operator's banners: a strip at the top of a page, or a few below each other at its side. */
@Component({
  selector: 'tq-home-banner',
  template: `
    @if (origin() === 'right-side-banners') {
      @for (banner of sideBanners(); track $index) {
        <button
          type="button"
          class="side"
          [disabled]="!canBeTapped(banner)"
          (click)="imageClicked(banner)"
        >
          <img
            loading="lazy"
            [src]="getImageSrc(banner)"
            [alt]="'offer.banner' | translate: { number: $index + 1 }"
          />
        </button>
      }
    } @else if (banners()?.length !== 0) {
      <tq-banner-strip [banners]="banners()" [slidesPerView]="slidesPerView()" />
    }
  `,
  styleUrl: './home-banner.component.css',
  host: { '[class.desktop]': 'isDesktop()' },
  imports: [BannerStripComponent, TranslatePipe],
})
export class HomeBannerComponent {
  private readonly imageService = inject(ImageService);
  private readonly viewTypeService = inject(ViewTypeService);

  readonly origin = input<'' | 'right-side-banners'>('');

  protected readonly imageClicked = bannerOpener();
  protected readonly canBeTapped = bannerCheck();
  protected readonly isDesktop = computed(() => this.viewTypeService.isViewTypeDesktop());
  protected readonly slidesPerView = computed(
    () => SLIDES_PER_VIEW[this.isDesktop() ? 'DESKTOP' : 'MOBILE'],
  );

  private readonly set = toSignal(this.imageService.getHomeImages());
  protected readonly banners = computed(() => {
    const set = this.set();
    return set && shownBanners(set).filter((banner) => this.leadsSomewhere(banner));
  });

  private readonly sideSets = toSignal(this.imageService.getRightBannerImages());
  /** Each of the three places shows the first picture of its set. */
  protected readonly sideBanners = computed(() => {
    const { rightBanner1, rightBanner2, rightBanner3 } = this.sideSets() ?? {};
    return [rightBanner1, rightBanner2, rightBanner3]
      .flatMap((set) => set?.ImageWithTranslations?.slice(0, 1) ?? [])
      .filter((banner) => this.leadsSomewhere(banner));
  });

  /** A betting-shop terminal has no casino, so it leaves out the banners for it. Plain pictures stay. */
  private leadsSomewhere(banner: BannerEntry): boolean {
    return this.canBeTapped(banner) || !(banner.iImage.externalLink || banner.casinoGame);
  }

  protected getImageSrc({ iImage }: BannerEntry): string {
    return this.imageService.getImageSrc(iImage.id, iImage.fileType);
  }
}
