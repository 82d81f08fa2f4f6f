import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { FilterParamsImplService } from '../../../shared/offer/filter-params-impl.service';

/** Highlights do not follow the time filter. While one is chosen, their page says so. */
@Component({
  selector: 'tq-all-times-note',
  template: `
    @if (filterParamsService.isFiltered()) {
      <p>
        <i class="icon-info" aria-hidden="true"></i
        >{{ 'offer.highlights_of_all_times' | translate }}
      </p>
    }
  `,
  styles: `
    p {
      --icon-size: 16px;
      display: flex;
      align-items: center;
      gap: 8px;
      padding: 12px;
      color: var(--ink-muted);
      font-size: var(--fs-13);
    }
  `,
  host: { role: 'status' },
  imports: [TranslatePipe],
})
export class AllTimesNoteComponent {
  protected readonly filterParamsService = inject(FilterParamsImplService);
}
