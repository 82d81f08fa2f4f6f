import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { jackpotSlides } from '../../casino/banner/jackpot-slides';
import { JackpotBannerComponent } from '../../casino/jackpots/jackpot-banner.component';
import { ProviderJackpotBannerComponent } from '../../casino/jackpots/provider-jackpot-banner.component';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import { ImageService } from '../../platform/content/image.service';
import { firstScreenStands } from '../../shared/after-first-screen';
import { BannerStripComponent } from '../../shared/banners/banner-strip.component';
import { shownBanners } from '../../shared/banners/shown-banners';

/** The large banner of the start page. Its place closes when the operator shows no picture there. */
@Component({
  selector: 'tq-landing-page-banner',
  template: `
    <tq-banner-strip comeFirst [slidesOnTablet]="3" [banners]="banners()">
      <ng-template let-banner>
        @if (banner.jackpot) {
          @defer (on immediate) {
            <tq-jackpot-banner class="jackpot" origin="LANDING" />
          } @placeholder {
            <span class="visually-hidden">{{ 'jackpot.name' | translate }}</span>
          }
        } @else if (banner.egtJackpot || banner.faziJackpot) {
          @defer (on immediate) {
            @if (banner.egtJackpot) {
              <tq-egt-jackpot class="jackpot" origin="LANDING" />
            } @else {
              <tq-fazi-jackpot class="jackpot" />
            }
          } @placeholder {
            <span class="visually-hidden">{{ 'jackpot.name' | translate }}</span>
          }
        }
      </ng-template>
    </tq-banner-strip>
  `,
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
    .jackpot {
      aspect-ratio: var(--banner-ratio);
    }
    /* Three on a tablet, at most 220 px high, with the distance between them. */
    @media (width >= 43.75em) {
      :host {
        --slide-max: calc(220px * 732 / 552 + 8px);
      }
    }
    @media (width >= 64em) {
      :host {
        --banner-ratio: 1392 / 272;
        --slide-max: none;
      }
    }
  `,
  host: { '[class.empty-place]': 'banners()?.length === 0' },
  imports: [
    BannerStripComponent,
    JackpotBannerComponent,
    ProviderJackpotBannerComponent,
    TranslatePipe,
  ],
})
export class LandingPageBannerComponent {
  private readonly viewTypeService = inject(ViewTypeService);
  private readonly jackpots = jackpotSlides();
  private readonly set = toSignal(inject(ImageService).getLandingPageImages());

  protected readonly banners = computed(() => {
    const set = this.set();
    if (!set) return undefined;
    const banners = shownBanners(set);
    if (!this.viewTypeService.isViewTypeDesktop()) return banners;
    // The page opens with a picture, if there is one. The jackpots come to their places beside it.
    const isOpening = banners.length > 0 && !firstScreenStands();
    return isOpening ? banners : shownBanners(this.jackpots(set));
  });
}
