import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ResultsListTreeComponent } from '../../results/screens/tree/results-list-tree.component';
import { FooterComponent } from '../../shared/footer/footer.component';
import { NavTopComponent } from '../nav-top/nav-top.component';
import { PageStack } from '../page-stack/page-stack';
import { PageLayout } from './page-layout';
import { TicketColumnComponent } from './ticket-column.component';
import { TreeColumnDirective } from './tree-column.directive';

/** The frame of the results. */
@Component({
  selector: 'tq-results-layout',
  templateUrl: './results-layout.component.html',
  styleUrl: './desktop-frame.css',
  imports: [
    FooterComponent,
    PageStack,
    NavTopComponent,
    ResultsListTreeComponent,
    TicketColumnComponent,
    TranslatePipe,
    TreeColumnDirective,
  ],
})
export class ResultsLayoutComponent extends PageLayout {}
