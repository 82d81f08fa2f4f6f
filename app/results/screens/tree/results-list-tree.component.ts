import { Component, computed, inject, signal, ViewEncapsulation } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { TranslationsService } from '../../../platform/start-up/translations.service';
import { PinOfferTreeService } from '../../../shared/offer-tree/pin-offer-tree.service';
import { TreeHeadComponent } from '../../../shared/offer-tree/tree-head.component';
import { ResultsHelperService } from '../../state/results-helper.service';
import { ShownResultsService } from '../shown-results.service';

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
  protected readonly shown = inject(ShownResultsService);

  protected readonly isSectionOpen = signal(true);
  protected readonly sports = computed(() =>
    [...(this.shown.results() ?? [])].map(([id, { length }]) => ({
      id,
      name: this.translationsService.getSportName(id) || id,
      count: length,
    })),
  );

  protected showAll(): boolean {
    return this.pinOfferTreeService.showAll();
  }
}
