import { Component, ViewEncapsulation } from '@angular/core';
import { RouterOutlet } from '@angular/router';

/** The frame of content pages on a betting-shop terminal. It keeps no page open behind the shown one. */
@Component({
  selector: 'tq-iframe-promo-layout',
  template: `
    <div class="terminal-content scroll-y">
      <router-outlet />
    </div>
  `,
  styleUrl: './terminal-frame.css',
  encapsulation: ViewEncapsulation.None,
  imports: [RouterOutlet],
})
export class IframePromoLayoutComponent {}
