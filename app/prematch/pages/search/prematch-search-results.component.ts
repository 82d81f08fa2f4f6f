import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject } from '@angular/core';
import { ViewTypeService } from '../../../platform/base/view-type.service';
import { NotLoadedComponent } from '../../../shared/not-loaded/not-loaded.component';
import { SharedPageModule } from '../../../shared/page-base/shared-page-module';
import { OfferSortService } from '../../state/offer-sort.service';
import { PrematchSearchResultsService } from '../../state/prematch-search-results.service';
import { SportBlocksComponent } from '../sport-blocks/sport-blocks.component';

/** Search results, shown in place of the page while the player searches the offer. */
@Component({
  selector: 'tq-prematch-search-results',
  templateUrl: './prematch-search-results.component.html',
  styleUrl: './prematch-search-results.component.css',
  imports: [...SharedPageModule, NgTemplateOutlet, NotLoadedComponent, SportBlocksComponent],
})
export class PrematchSearchResultsComponent {
  private readonly offerSortService = inject(OfferSortService);
  protected readonly results = inject(PrematchSearchResultsService);
  protected readonly viewTypeService = inject(ViewTypeService);

  protected readonly sportsForMatches = computed(() =>
    this.offerSortService.groupBySport(this.results.getMatches() ?? []),
  );
}
