import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

/** Grey shapes in place of the rows that are loading. The list around them brings the styles. */
@Component({
  selector: 'tq-waiting-rows',
  template: `
    <p class="list-wait" role="status">
      {{ 'global.please_wait' | translate }}&nbsp;<span class="bubbles"></span>
    </p>
    @for (row of rows; track $index) {
      <div class="offer-grid waiting-row" aria-hidden="true">
        <span class="skeleton"></span>
        @for (group of [1, 2, 3]; track group) {
          <span class="skeleton odd-row"></span>
        }
      </div>
    }
  `,
  imports: [TranslatePipe],
})
export class WaitingRowsComponent {
  protected readonly rows = Array(12);
}
