import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { PinOfferTreeService } from '../../shared/offer-tree/pin-offer-tree.service';
import { ResultsListTreeComponent } from '../../results/screens/tree/results-list-tree.component';
import { PageStack } from '../page-stack/page-stack';
import { TicketColumnComponent } from './ticket-column.component';
import { TreeColumnDirective } from './tree-column.directive';

/** Sports, page and ticket side by side: the results on the desktop and on a terminal. */
@Component({
  selector: 'tq-results-columns',
  templateUrl: './results-columns.component.html',
  styleUrls: ['./desktop-frame.css', './skip.css'],
  imports: [
    PageStack,
    ResultsListTreeComponent,
    TicketColumnComponent,
    TranslatePipe,
    TreeColumnDirective,
  ],
})
export class ResultsColumnsComponent {
  protected readonly pinOfferTreeService = inject(PinOfferTreeService);
}
