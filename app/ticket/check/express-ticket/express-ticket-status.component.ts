import { Component, inject } from '@angular/core';
import { ViewTypeService } from '../../../platform/base/page/view-type.service';
import { PageHeaderComponent } from '../../../shared/page-base/page-header.component';
import { SharedPageModule } from '../../../shared/page-base/shared-page-module';
import { ExpressTicketSearchComponent } from './express-ticket-search.component';

/** The search for saved tickets as a page of its own. */
@Component({
  selector: 'tq-express-ticket-status',
  templateUrl: './express-ticket-status.component.html',
  styleUrl: '../check-page.css',
  imports: [...SharedPageModule, ExpressTicketSearchComponent, PageHeaderComponent],
})
export class ExpressTicketStatusComponent {
  protected readonly viewTypeService = inject(ViewTypeService);
}
