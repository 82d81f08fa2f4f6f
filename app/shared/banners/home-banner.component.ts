import {
  Component,
  computed,
  effect,
  ElementRef,
  inject,
  Injector,
  viewChild,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import type { BannerEntry } from '../../platform/start-up/banner-image';
import { ImageService } from '../../platform/start-up/image.service';
import { EndlessStrip } from './endless-strip';
import { isIgnored } from './is-ignored';

/** The operator's banners at the head of a page. */
@Component({
  selector: 'tq-home-banner',
  templateUrl: './home-banner.component.html',
  styleUrl: './home-banner.component.css',
  imports: [TranslatePipe],
})
export class HomeBannerComponent {
  private readonly injector = inject(Injector);
  private readonly imageService = inject(ImageService);

  private readonly set = toSignal(this.imageService.getHomeImages());
  protected readonly banners = computed(() => {
    const set = this.set();
    const entries = set && (this.imageService.sortImages(set).ImageWithTranslations ?? []);
    return entries?.filter((banner) => !isIgnored(banner) && !hasExpired(banner));
  });
  /** Twice, for a strip without an end. */
  protected readonly slides = computed(() => {
    const banners = this.banners() ?? [];
    return banners.length > 1 ? [...banners, ...banners] : banners;
  });
  private readonly strip = viewChild<ElementRef<HTMLElement>>('strip');

  constructor() {
    effect((onCleanup) => {
      const element = this.strip()?.nativeElement;
      if (!element) return;
      const strip = new EndlessStrip(element, this.banners()?.length ?? 0);
      onCleanup(() => strip.stop());
    });
  }

  protected getImageSrc({ iImage }: BannerEntry): string {
    return this.imageService.getImageSrc(iImage.id, iImage.fileType);
  }

  protected async imageClicked(banner: BannerEntry): Promise<void> {
    const { BannerHelperService } = await import('./banner-helper.service');
    await this.injector.get(BannerHelperService).imageClicked(banner);
  }
}

function hasExpired({ iImage }: BannerEntry): boolean {
  return iImage.expireDate !== undefined && iImage.expireDate <= Date.now();
}
