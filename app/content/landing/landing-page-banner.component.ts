import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ImageService } from '../../platform/start-up/image.service';
import { BannerStripComponent } from '../../shared/banners/banner-strip.component';
import { shownBanners } from '../../shared/banners/shown-banners';

/** The large banner of the start page. Its place closes when the operator shows no picture there. */
@Component({
  selector: 'tq-landing-page-banner',
  template: `<tq-banner-strip comeFirst [banners]="banners()" />`,
  styles: `
    :host {
      display: block;
      overflow: hidden;
      border-radius: var(--r-l);

      --banner-ratio: 732 / 552;
    }
    :host(.empty-place) {
      display: none;
    }
    @media (width >= 1024px) {
      :host {
        --banner-ratio: 1392 / 272;
      }
    }
  `,
  host: { '[class.empty-place]': 'banners()?.length === 0' },
  imports: [BannerStripComponent],
})
export class LandingPageBannerComponent {
  private readonly set = toSignal(inject(ImageService).getLandingPageImages());
  protected readonly banners = computed(() => {
    const set = this.set();
    return set && shownBanners(set);
  });
}
