import { Component, ViewEncapsulation } from '@angular/core';
import { LiveColumnsComponent } from '../layouts/live-columns.component';
import { LiveLayoutComponent } from '../layouts/live-layout.component';

/** The frame of the live pages on a betting-shop terminal. It looks the same in every window. */
@Component({
  selector: 'tq-iframe-live-offer-layout',
  template: '<tq-live-columns />',
  styleUrl: './terminal-frame.css',
  encapsulation: ViewEncapsulation.None,
  imports: [LiveColumnsComponent],
})
export class IframeLiveOfferLayoutComponent extends LiveLayoutComponent {}
