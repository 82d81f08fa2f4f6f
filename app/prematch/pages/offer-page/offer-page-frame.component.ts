import { Component, inject, input } from '@angular/core';
import { ViewTypeService } from '../../../platform/start-up/view-type.service';
import { HomeBannerComponent } from '../../../shared/banners/home-banner.component';
import { PageHeaderComponent } from '../../../shared/page-base/page-header.component';
import { SharedPageModule } from '../../../shared/page-base/shared-page-module';
import { ScrollToTopComponent } from '../../../shared/scrolling/scroll-to-top.component';
import { SportsSlideFilterComponent } from '../sport-chips/sports-slide-filter.component';
import { TimeOfferFilterComponent } from '../offer-filters/time-offer-filter.component';

/**
 * The frame of the offer pages. The desktop has filters and trees around its pages; on the phone each
 * page brings its own.
 */
@Component({
  selector: 'tq-offer-page-frame',
  templateUrl: './offer-page-frame.component.html',
  styleUrl: './offer-page-frame.component.css',
  imports: [
    ...SharedPageModule,
    HomeBannerComponent,
    PageHeaderComponent,
    ScrollToTopComponent,
    SportsSlideFilterComponent,
    TimeOfferFilterComponent,
  ],
})
export class OfferPageFrameComponent {
  protected readonly viewTypeService = inject(ViewTypeService);

  /** Element id of the banners. */
  readonly banner = input.required<string>();
}
