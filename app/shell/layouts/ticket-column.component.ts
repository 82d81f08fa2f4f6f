import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

/** The open ticket beside the betting pages; what a layout puts inside stands above it. */
@Component({
  selector: 'tq-ticket-column',
  template: `
    <ng-content />
    <p class="empty">{{ 'global.coming_soon' | translate }}</p>
  `,
  host: { class: 'panel scroll-y', role: 'complementary' },
  imports: [TranslatePipe],
})
export class TicketColumnComponent {}
