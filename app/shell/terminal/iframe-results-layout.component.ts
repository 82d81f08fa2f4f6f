import { Component, inject, ViewEncapsulation } from '@angular/core';
import { desktopWindow } from '../../platform/base/fits-desktop';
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
  constructor() {
    super();
    // In a small window, a customer without picks finds his played tickets first.
    if (!matchMedia(desktopWindow).matches) inject(TicketTab).enter();
  }
}
