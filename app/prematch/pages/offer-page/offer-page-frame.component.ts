import { Component, inject } from '@angular/core';
import { ViewTypeService } from '../../../platform/start-up/view-type.service';
import { PageHeaderComponent } from '../../../shared/page-base/page-header.component';
import { SharedPageModule } from '../../../shared/page-base/shared-page-module';
import { ScrollToTopComponent } from '../../../shared/scrolling/scroll-to-top.component';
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
    PageHeaderComponent,
    ScrollToTopComponent,
    TimeOfferFilterComponent,
  ],
})
export class OfferPageFrameComponent {
  protected readonly viewTypeService = inject(ViewTypeService);
}
