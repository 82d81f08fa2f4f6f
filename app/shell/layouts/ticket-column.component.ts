import { Component, signal } from '@angular/core';
import { TicketSharedModule } from '../../ticket/slip/ticket-shared-module';

/** The open ticket beside the betting pages; what a layout puts inside stands above it. */
@Component({
  selector: 'tq-ticket-column',
  templateUrl: './ticket-column.component.html',
  styleUrl: './ticket-column.component.css',
  host: { class: 'panel scroll-y', role: 'complementary' },
  imports: [...TicketSharedModule],
})
export class TicketColumnComponent {
  protected readonly myTicketTabSelected = signal(false);
}
