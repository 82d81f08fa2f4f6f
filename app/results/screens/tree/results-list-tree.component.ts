import { Component, computed, inject, signal, ViewEncapsulation } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { TranslationsService } from '../../../platform/start-up/translations.service';
import { PinOfferTreeService } from '../../../shared/offer-tree/pin-offer-tree.service';
import { TreeHeadComponent } from '../../../shared/offer-tree/tree-head.component';
import { ResultsHelperService } from '../../state/results-helper.service';

/** The sports beside the results of the desktop, with the number of their matches. */
@Component({
  selector: 'tq-results-list-tree',
  templateUrl: './results-list-tree.component.html',
  styleUrl: '../../../shared/offer-tree/side-tree.css',
  encapsulation: ViewEncapsulation.None,
  host: {
    id: 'results-list-tree--header',
    class: 'side-tree',
    '[class.pined--filter]': '!showAll()',
    '[class.results-list-tree--pinned]': '!showAll()',
  },
  imports: [TranslatePipe, TreeHeadComponent],
})
export class ResultsListTreeComponent {
  private readonly pinOfferTreeService = inject(PinOfferTreeService);
  private readonly translationsService = inject(TranslationsService);
  protected readonly resultsHelperService = inject(ResultsHelperService);

  protected readonly isSectionOpen = signal(true);
  protected readonly sports = computed(() => {
    const results = this.resultsHelperService.getShownResults();
    const selected = this.resultsHelperService.getSelectedSportAsValue();
    const ids = [...(results?.keys() ?? [])];
    // The selected sport keeps its mark when nothing of it is shown.
    if (results && selected && !results.has(selected)) ids.push(selected);
    return ids.map((id) => ({
      id,
      name: this.translationsService.getSportName(id) || id,
      count: results?.get(id)?.length ?? 0,
    }));
  });

  protected showAll(): boolean {
    return this.pinOfferTreeService.showAll();
  }
}
