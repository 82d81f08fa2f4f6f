import { Component, ViewEncapsulation } from '@angular/core';
import { OfferColumnsComponent } from '../layouts/offer-columns.component';
import { OfferLayoutComponent } from '../layouts/offer-layout.component';

/** The frame of the prematch offer on a betting-shop terminal. It looks the same in every window. */
@Component({
  selector: 'tq-iframe-offer-layout',
  template: '<tq-offer-columns />',
  styleUrl: './terminal-frame.css',
  encapsulation: ViewEncapsulation.None,
  imports: [OfferColumnsComponent],
})
export class IframeOfferLayoutComponent extends OfferLayoutComponent {}
