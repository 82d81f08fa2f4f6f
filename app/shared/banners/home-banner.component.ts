import {
  Component,
  computed,
  effect,
  ElementRef,
  inject,
  Injector,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import type { BannerEntry } from '../../platform/start-up/banner-image';
import { ImageService } from '../../platform/start-up/image.service';
import { ViewTypeService } from '../../platform/base/view-type.service';
import { firstScreenStands } from '../after-first-screen';
import { BannerControlsComponent } from './banner-controls.component';
import { EndlessStrip, repeatSlides } from './endless-strip';
import { isIgnored } from './is-ignored';

const SLIDES_PER_VIEW = { MOBILE: 1, DESKTOP: 3.2 };

/** The operator's banners: a strip at the top of a page, or a few below each other at its side. */
@Component({
  selector: 'tq-home-banner',
  templateUrl: './home-banner.component.html',
  styleUrl: './home-banner.component.css',
  host: { '[class.desktop]': 'isDesktop()', '[style.--slides-per-view]': 'slidesPerView()' },
  imports: [BannerControlsComponent, TranslatePipe],
})
export class HomeBannerComponent {
  private readonly injector = inject(Injector);
  private readonly imageService = inject(ImageService);
  private readonly viewTypeService = inject(ViewTypeService);

  readonly origin = input<'' | 'right-side-banners'>('');

  protected readonly firstScreenStands = firstScreenStands;
  protected readonly isDesktop = computed(() => this.viewTypeService.isViewTypeDesktop());
  protected readonly slidesPerView = computed(
    () => SLIDES_PER_VIEW[this.isDesktop() ? 'DESKTOP' : 'MOBILE'],
  );
  protected readonly waitingSlides = Array(Math.ceil(SLIDES_PER_VIEW.DESKTOP));

  private readonly set = toSignal(this.imageService.getHomeImages());
  protected readonly banners = computed(() => {
    const set = this.set();
    const entries = set && (this.imageService.sortImages(set).ImageWithTranslations ?? []);
    return entries?.filter((banner) => !isIgnored(banner) && !hasExpired(banner));
  });
  protected readonly slides = computed(() =>
    repeatSlides(this.banners() ?? [], this.slidesPerView()),
  );
  private readonly strip = viewChild<ElementRef<HTMLElement>>('strip');
  /** Undefined while all banners fit into the view, since nothing has to move then. */
  protected readonly endlessStrip = signal<EndlessStrip | undefined>(undefined);

  private readonly sideSets = toSignal(this.imageService.getRightBannerImages());
  /** Each of the three places shows the first picture of its set. */
  protected readonly sideBanners = computed(() => {
    const { rightBanner1, rightBanner2, rightBanner3 } = this.sideSets() ?? {};
    return [rightBanner1, rightBanner2, rightBanner3].flatMap(
      (set) => set?.ImageWithTranslations?.slice(0, 1) ?? [],
    );
  });

  constructor() {
    const area = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    effect((onCleanup) => {
      const element = this.strip()?.nativeElement;
      const count = this.banners()?.length ?? 0;
      const isEndless = element && this.slides().length > count;
      const strip = isEndless ? new EndlessStrip(element, area, count) : undefined;
      this.endlessStrip.set(strip);
      onCleanup(() => strip?.stop());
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
