import { Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { PrematchOfferSearchService } from '../../prematch/state/prematch-offer-search.service';
import { FooterComponent } from '../../shared/footer/footer.component';
import { NavTopComponent } from '../nav-top/nav-top.component';
import { PageStack } from '../page-stack/page-stack';
import { PageLayout } from './page-layout';
import { TicketColumnComponent } from './ticket-column.component';
import { TreeColumnDirective } from './tree-column.directive';

/** The prematch offer and the ticket checks. */
@Component({
  selector: 'tq-offer-layout',
  templateUrl: './offer-layout.component.html',
  styleUrl: './desktop-frame.css',
  imports: [
    FooterComponent,
    PageStack,
    NavTopComponent,
    TicketColumnComponent,
    TranslatePipe,
    TreeColumnDirective,
  ],
})
export class OfferLayoutComponent extends PageLayout {
  protected readonly showsSearchResults = toSignal(
    inject(PrematchOfferSearchService).getShowSearchResultAsObs(),
  );
}
