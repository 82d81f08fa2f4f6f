import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ViewTypeService } from '../../../platform/base/page/view-type.service';
import { NotLoadedComponent } from '../../../shared/not-loaded/not-loaded.component';
import { OfferSortService } from '../../../shared/offer/offer-sort.service';
import { PageFrameComponent } from '../../../shared/page-base/page-frame.component';
import { FoundCountComponent } from '../../../shared/search/found-count.component';
import { PrematchSearchResultsService } from '../../state/prematch-search-results.service';
import { SportBlocksComponent } from '../sport-blocks/sport-blocks.component';

/** Search results, shown in place of the page while the player searches the offer. */
@Component({
  selector: 'tq-prematch-search-results',
  templateUrl: './prematch-search-results.component.html',
  styleUrl: './prematch-search-results.component.css',
  imports: [
    FoundCountComponent,
    NgTemplateOutlet,
    NotLoadedComponent,
    PageFrameComponent,
    SportBlocksComponent,
    TranslatePipe,
  ],
})
export class PrematchSearchResultsComponent {
  private readonly offerSortService = inject(OfferSortService);
  protected readonly results = inject(PrematchSearchResultsService);
  protected readonly viewTypeService = inject(ViewTypeService);

  protected readonly sportsForMatches = computed(() =>
    this.offerSortService.groupBySport(this.results.getMatches() ?? []),
  );
}
