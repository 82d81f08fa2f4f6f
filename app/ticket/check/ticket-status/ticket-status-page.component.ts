import { Component, inject, viewChild } from '@angular/core';
import { ViewTypeService } from '../../../platform/base/page/view-type.service';
import { PageHeaderComponent } from '../../../shared/page-base/page-header.component';
import { SharedPageModule } from '../../../shared/page-base/shared-page-module';
import { TicketStatusComponent } from './ticket-status.component';

/** The ticket check as a page of its own. */
@Component({
  selector: 'tq-ticket-status-page',
  templateUrl: './ticket-status-page.component.html',
  styleUrl: '../check-page.css',
  imports: [...SharedPageModule, PageHeaderComponent, TicketStatusComponent],
})
export class TicketStatusPageComponent {
  protected readonly viewTypeService = inject(ViewTypeService);
  private readonly ticketStatus = viewChild.required(TicketStatusComponent);

  /** The page stays alive in the stack when the player leaves it, but its camera must stop. */
  ionViewWillLeave(): void {
    this.ticketStatus().stopScanFromBrowser();
  }
}
