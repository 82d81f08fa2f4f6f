import { Component, inject, ViewEncapsulation } from '@angular/core';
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
  private readonly ticketTab = inject(TicketTab);

  /** Small terminals alone tell of this. */
  ionViewWillEnter(): void {
    this.ticketTab.enter();
  }

  ionViewWillLeave(): void {
    this.ticketTab.leave();
  }
}
