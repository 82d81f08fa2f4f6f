import { NgTemplateOutlet } from '@angular/common';
import {
  afterRenderEffect,
  booleanAttribute,
  Component,
  computed,
  contentChild,
  effect,
  ElementRef,
  inject,
  input,
  signal,
  TemplateRef,
  viewChild,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { switchMap } from 'rxjs';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import type { BannerEntry } from '../../platform/content/banner-image';
import { ImageService } from '../../platform/content/image.service';
import { firstScreenStands, reportFirstScreen, whenFirstScreenStands } from '../after-first-screen';
import { latePart } from '../client-parts';
import { BannerControlsComponent } from './banner-controls.component';
import { bannerCheck, bannerOpener } from './banner-opener';
import type { EndlessStrip } from './endless-strip';
import { repeatSlides } from './repeat-slides';

/**
 * A strip of the operator's banners that moves on by itself. The parent sets the shape of the pictures with
 * `--banner-ratio`, `--banner-radius` and `--slide-padding`.
 */
@Component({
  selector: 'tq-banner-strip',
  templateUrl: './banner-strip.component.html',
  styleUrl: './banner-strip.component.css',
  host: {
    '[style.--slides-in-view]': 'slidesInView()',
    '[class.beside]': 'isTablet() && slidesInView() > 1',
  },
  imports: [BannerControlsComponent, NgTemplateOutlet, TranslatePipe],
})
export class BannerStripComponent {
  private readonly imageService = inject(ImageService);
  private readonly viewTypeService = inject(ViewTypeService);
  private readonly imageClicked = bannerOpener();
  protected readonly canBeTapped = bannerCheck();

  /** Undefined while they load: grey shapes keep their place. */
  readonly banners = input.required<BannerEntry[] | undefined>();
  readonly slidesPerView = input(1);
  /** There, one picture would take up half of the screen. */
  readonly slidesOnTablet = input(2);
  /** Replaces what a tap on a banner does. */
  readonly opener = input<(banner: BannerEntry) => unknown>();
  /** Draws something over the pictures. It gets the banner. */
  protected readonly drawing = contentChild(TemplateRef);
  /** The banners are what the page opens with. Elsewhere they wait for the odds. */
  readonly comeFirst = input(false, { transform: booleanAttribute });

  protected readonly firstScreenStands = firstScreenStands;
  protected readonly isDesktop = computed(() => this.viewTypeService.isViewTypeDesktop());
  protected readonly isTablet = computed(() => !this.isDesktop() && this.viewTypeService.isWide());
  protected readonly slidesInView = computed(() =>
    this.isTablet() ? this.slidesOnTablet() : this.slidesPerView(),
  );
  protected readonly waitingSlides = computed(() =>
    Array<undefined>(Math.ceil(this.slidesInView())),
  );
  protected readonly slides = computed(() =>
    repeatSlides(this.banners() ?? [], this.slidesInView()),
  );
  private readonly strip = viewChild<ElementRef<HTMLElement>>('strip');
  /** Undefined while all banners fit into the view, since nothing has to move then. */
  protected readonly endlessStrip = signal<EndlessStrip | undefined>(undefined);
  /** The picture after those in view loads ahead, because the strip waits for it. */
  protected readonly shown = computed(() => this.endlessStrip()?.activeIndex() ?? 0);

  constructor() {
    effect(() => {
      if (this.banners()?.length === 0) this.reportDrawn();
    });
    this.keepInSight();
    const area = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    effect((onCleanup) => {
      const element = this.strip()?.nativeElement;
      const count = this.banners()?.length ?? 0;
      const isEndless = element && this.slides().length > count;
      if (!isEndless) return;
      let strip: EndlessStrip | undefined;
      const loading = whenFirstScreenStands()
        .pipe(switchMap(() => latePart(() => import('./endless-strip'))))
        .subscribe((file) => {
          strip = new file.EndlessStrip(element, area, count);
          this.endlessStrip.set(strip);
        });
      onCleanup(() => {
        loading.unsubscribe();
        strip?.stop();
        this.endlessStrip.set(undefined);
      });
    });
  }

  protected open(banner: BannerEntry): void {
    void (this.opener() ?? this.imageClicked)(banner);
  }

  /** When the banners come first, the rest of the page has waited for them. */
  protected reportDrawn(): void {
    if (this.comeFirst()) requestAnimationFrame(reportFirstScreen);
  }

  /** A banner keeps its element when others come or go. Repetitions have those of their places. */
  protected slideKey(index: number, banner: BannerEntry): BannerEntry | number {
    return index < (this.banners()?.length ?? 0) ? banner : index;
  }

  protected getImageSrc({ iImage }: BannerEntry): string {
    return this.imageService.getImageSrc(iImage.id, iImage.fileType);
  }

  /** The banner that the player sees stays where it is when others come or go before it. */
  private keepInSight(): void {
    let inSight: BannerEntry | undefined;
    afterRenderEffect((onCleanup) => {
      const strip = this.strip()?.nativeElement;
      const slides = this.slides();
      if (!strip) return;
      const slideWidth = () => strip.scrollWidth / slides.length;
      const place = inSight ? slides.indexOf(inSight) : -1;
      if (place >= 0) strip.scrollLeft = place * slideWidth();
      inSight ??= slides[0];
      const follow = () => {
        // While its page is covered, the strip has no size.
        if (strip.offsetWidth > 0) inSight = slides[Math.round(strip.scrollLeft / slideWidth())];
      };
      strip.addEventListener('scroll', follow, { passive: true });
      onCleanup(() => strip.removeEventListener('scroll', follow));
    });
  }
}
