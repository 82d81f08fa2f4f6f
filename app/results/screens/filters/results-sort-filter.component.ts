import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { OfferSortType } from '../../../shared/offer/offer-sort-type';
import { ResultsHelperService } from '../../state/results-helper.service';

/** Orders the results of the desktop by league or by kick-off. */
@Component({
  selector: 'tq-results-sort-filter',
  template: `
    @for (order of orders; track order.type) {
      @let isSelected = order.type === resultsHelperService.getSortAsValue();
      <button
        type="button"
        [id]="order.id"
        [class.selected]="isSelected"
        [title]="order.key | translate"
        [attr.aria-label]="order.key | translate"
        [attr.aria-pressed]="isSelected"
        (click)="resultsHelperService.updateSort(order.type)"
      >
        <i class="icon-default-sm" [class]="order.icon" aria-hidden="true"></i>
      </button>
    }
  `,
  host: { class: 'segment' },
  imports: [TranslatePipe],
})
export class ResultsSortFilterComponent {
  protected readonly resultsHelperService = inject(ResultsHelperService);

  protected readonly orders = [
    {
      type: OfferSortType.LEAGUE,
      id: 'results-sort-filter-leagues-desk',
      icon: 'icon-league',
      key: 'global.sort_by_leagues',
    },
    {
      type: OfferSortType.TIME,
      id: 'results-sort-filter-time-desk',
      icon: 'icon-clock',
      key: 'global.sort_by_time',
    },
  ];
}
