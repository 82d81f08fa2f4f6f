import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

/** Tells screen readers how many matches a search has found. The player himself is still in the field. */
@Component({
  selector: 'tq-found-count',
  template: `
    @if (count() !== undefined) {
      {{ 'search.found' | translate: { count: count() } }}
    }
  `,
  host: { role: 'status', class: 'visually-hidden' },
  imports: [TranslatePipe],
})
export class FoundCountComponent {
  /** Undefined while the search is running. */
  readonly count = input.required<number | undefined>();
}
