import { Component, computed, inject, linkedSignal, Signal } from '@angular/core';
import { translate, TranslatePipe } from '@ngx-translate/core';
import { ViewTypeService } from '../../../platform/base/page/view-type.service';
import type { TimeFilter } from '../../../platform/offer/offer-records';
import { FilterParamsImplService } from '../../../shared/offer/filter-params-impl.service';

/** Narrows the offer to the matches that begin soon: buttons on the desktop, a slider on the phone. */
@Component({
  selector: 'tq-time-offer-filter',
  templateUrl: './time-offer-filter.component.html',
  styleUrl: './time-offer-filter.component.css',
  imports: [TranslatePipe],
})
export class TimeOfferFilterComponent {
  private readonly filterParamsService = inject(FilterParamsImplService);
  private readonly today: Signal<string> = translate('global.today');
  private readonly days: Signal<string> = translate('global.days');
  private readonly all: Signal<string> = translate('global.all');
  protected readonly viewTypeService = inject(ViewTypeService);

  /** In the order of `TimeFilter`, which counts from 0. */
  protected readonly labels = computed(() => [
    '1h',
    '3h',
    '12h',
    this.today(),
    `3 ${this.days()}`,
    this.all(),
  ]);

  /** Position of the knob while the finger moves it. The offer changes when the finger lets go. */
  protected readonly knob = linkedSignal<number>(() => this.getSelected());

  protected getSelected(): TimeFilter {
    return this.filterParamsService.getSelectedFilter();
  }

  protected updateTimeFilter(value: number): void {
    this.filterParamsService.changeFilter(value as TimeFilter);
  }
}
