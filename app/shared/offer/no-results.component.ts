import { Component, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { reportFirstScreen } from '../after-first-screen';
import { FilterParamsImplService } from './filter-params-impl.service';

/** Shown in place of leagues without matches. Mostly the time filter has removed them. */
@Component({
  selector: 'tq-no-results',
  template: `
    <i class="icon-offer" aria-hidden="true"></i>
    <b>{{ name() || ('global.no_results' | translate) }}</b>
    @if (filterParamsService.isFiltered()) {
      <p>{{ 'offer.none_in_period' | translate }}</p>
      <button type="button" class="btn btn--quiet" (click)="filterParamsService.resetTimeFilter()">
        {{ 'offer.show_any_time' | translate }}
      </button>
    } @else {
      <p>{{ 'offer.try_other_sport' | translate }}</p>
    }
  `,
  host: { class: 'empty' },
  imports: [TranslatePipe],
})
export class NoResultsComponent {
  protected readonly filterParamsService = inject(FilterParamsImplService);

  /** What has no matches. Needed where the page goes on with others. */
  readonly name = input('');

  constructor() {
    reportFirstScreen();
  }
}
