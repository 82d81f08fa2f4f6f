import { Component, inject, ViewEncapsulation } from '@angular/core';
import { TicketTab } from '../../ticket/slip/ticket-tab';
import { ResultsColumnsComponent } from '../layouts/results-columns.component';
import { ResultsLayoutComponent } from '../layouts/results-layout.component';

/** The frame of the results on a betting-shop terminal. It looks the same in every window. */
@Component({
  selector: 'tq-iframe-results-layout',
  template: '<tq-results-columns />',
  styleUrl: './terminal-frame.css',
  encapsulation: ViewEncapsulation.None,
  imports: [ResultsColumnsComponent],
  providers: [TicketTab],
})
export class IframeResultsLayoutComponent extends ResultsLayoutComponent {
  private readonly ticketTab = inject(TicketTab);

  /** Small terminals alone tell of this. */
  ionViewWillEnter(): void {
    this.ticketTab.enter();
  }

  ionViewWillLeave(): void {
    this.ticketTab.leave();
  }
}
