import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { SortFilterComponent } from '../../prematch/pages/offer-filters/sort-filter.component';
import { TimeOfferFilterComponent } from '../../prematch/pages/offer-filters/time-offer-filter.component';
import { OfferTreeDeskComponent } from '../../prematch/pages/offer-tree/offer-tree-desk.component';
import { PrematchSearchResultsComponent } from '../../prematch/pages/search/prematch-search-results.component';
import { PrematchOfferSearchService } from '../../prematch/state/prematch-offer-search.service';
import { firstScreenStands } from '../../shared/after-first-screen';
import { MatchSearchesToken } from '../../shared/search/match-searches';
import { SearchComponent } from '../../shared/search/search.component';
import { MatchSearchesService } from '../match-searches.service';
import { PageStack } from '../page-stack/page-stack';
import { SkipFromOddDirective } from './skip-from-odd.directive';
import { TicketColumnComponent } from './ticket-column.component';
import { TreeColumnDirective } from './tree-column.directive';

/** Filters, tree, page and ticket side by side: the prematch offer on the desktop and on a terminal. */
@Component({
  selector: 'tq-offer-columns',
  templateUrl: './offer-columns.component.html',
  styleUrls: ['./desktop-frame.css', './skip.css'],
  imports: [
    OfferTreeDeskComponent,
    PageStack,
    PrematchSearchResultsComponent,
    SearchComponent,
    SkipFromOddDirective,
    SortFilterComponent,
    TicketColumnComponent,
    TimeOfferFilterComponent,
    TranslatePipe,
    TreeColumnDirective,
  ],
  providers: [{ provide: MatchSearchesToken, useExisting: MatchSearchesService }],
})
export class OfferColumnsComponent {
  protected readonly firstScreenStands = firstScreenStands;
  protected readonly search = inject(PrematchOfferSearchService);
}
