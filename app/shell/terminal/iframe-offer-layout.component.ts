import { Component, inject, ViewEncapsulation } from '@angular/core';
import { desktopWindow } from '../../platform/base/fits-desktop';
import { TicketTab } from '../../ticket/slip/ticket-tab';
import { OfferColumnsComponent } from '../layouts/offer-columns.component';
import { OfferLayoutComponent } from '../layouts/offer-layout.component';

/** The frame of the prematch offer on a betting-shop terminal. It looks the same in every window. */
@Component({
  selector: 'tq-iframe-offer-layout',
  template: '<tq-offer-columns />',
  styleUrl: './terminal-frame.css',
  encapsulation: ViewEncapsulation.None,
  imports: [OfferColumnsComponent],
  providers: [TicketTab],
})
export class IframeOfferLayoutComponent extends OfferLayoutComponent {
  constructor() {
    super();
    // In a small window, a customer without picks finds his played tickets first.
    if (!matchMedia(desktopWindow).matches) inject(TicketTab).enter();
  }
}
