import { Component, computed, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ViewTypeService } from '../../../platform/base/page/view-type.service';
import { FavToggleComponent } from '../../../shared/fav-toggle/fav-toggle.component';
import { hasOfferFavorites } from '../../../shared/offer/has-offer-favorites';
import { ResultsHelperService, ResultsSort } from '../../state/results-helper.service';

/** Which matches the results page shows: the favourites, all, or the live ones. The phone also counts them. */
@Component({
  selector: 'tq-results-tabs',
  templateUrl: './results-tabs.component.html',
  styleUrl: './results-tabs.component.css',
  host: { '[class.desktop]': 'isDesktop()' },
  imports: [FavToggleComponent, TranslatePipe],
})
export class ResultsTabsComponent {
  private readonly viewTypeService = inject(ViewTypeService);
  protected readonly resultsHelperService = inject(ResultsHelperService);
  protected readonly hasFavorites = hasOfferFavorites();

  protected readonly isDesktop = computed(() => this.viewTypeService.isViewTypeDesktop());
  private readonly sport = computed(
    () => this.resultsHelperService.getSelectedSportAsValue() ?? '',
  );
  private readonly resultSize = computed(
    () => this.resultsHelperService.getResultsMapAsValue()?.get(this.sport())?.length,
  );
  private readonly liveMatchSize = computed(
    () => this.resultsHelperService.getLiveResultMap()?.get(this.sport())?.length,
  );
  protected readonly tabs = [
    {
      filter: ResultsSort.ALL,
      id: 'results-filter-all-results',
      text: 'results.all_results',
      size: this.resultSize,
    },
    {
      filter: ResultsSort.LIVE,
      id: 'results-filter-live-results',
      text: 'results.live_matches',
      size: this.liveMatchSize,
    },
  ];

  protected toggleFavorites(): void {
    const filter = this.resultsHelperService.isFavorites() ? ResultsSort.ALL : ResultsSort.FAV;
    void this.resultsHelperService.updateResultsSort(filter);
  }
}
