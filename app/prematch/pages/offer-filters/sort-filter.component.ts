import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ViewTypeService } from '../../../platform/base/page/view-type.service';
import { OfferSortType } from '../../../shared/offer/offer-sort-type';
import { SortChoiceService } from '../../state/sort-choice.service';

/** Orders the match lists of the desktop by league or by kick-off. */
@Component({
  selector: 'tq-sort-filter',
  template: `
    @if (viewTypeService.isViewTypeDesktop()) {
      <div class="segment">
        @for (order of orders; track order.type) {
          <button
            type="button"
            [class.selected]="isSelected(order.type)"
            [title]="order.key | translate"
            [attr.aria-label]="order.key | translate"
            [attr.aria-pressed]="isSelected(order.type)"
            (click)="sortBy(order.type)"
          >
            <i class="icon-default-sm" [class]="order.icon" aria-hidden="true"></i>
          </button>
        }
      </div>
    }
  `,
  imports: [TranslatePipe],
})
export class SortFilterComponent {
  private readonly sortChoiceService = inject(SortChoiceService);
  protected readonly viewTypeService = inject(ViewTypeService);

  protected readonly orders = [
    { type: OfferSortType.LEAGUE, icon: 'icon-league', key: 'global.sort_by_leagues' },
    { type: OfferSortType.TIME, icon: 'icon-clock', key: 'global.sort_by_time' },
  ];

  protected isSelected(type: OfferSortType): boolean {
    return type === this.sortChoiceService.getSortAsValue();
  }

  protected sortBy(type: OfferSortType): void {
    this.sortChoiceService.updateSort(type);
  }
}
