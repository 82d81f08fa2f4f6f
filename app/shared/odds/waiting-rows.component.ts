import { Component, computed, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { firstScreenStands } from '../after-first-screen';
import { MarketColumnsService } from './market-columns.service';

/** Grey shapes in place of rows that are loading. They get their styles from the list around them. */
@Component({
  selector: 'tq-waiting-rows',
  template: `
    <p class="list-wait" role="status">
      {{ 'global.please_wait' | translate }}&nbsp;<span class="bubbles"></span>
    </p>
    @for (row of rows; track $index) {
      <div class="offer-grid waiting-row" aria-hidden="true">
        <span class="skeleton"></span>
        @for (group of groups(); track $index) {
          <span class="skeleton odd-row"></span>
        }
      </div>
    }
  `,
  host: { '[class.at-once]': 'isFirstScreen' },
  imports: [TranslatePipe],
})
export class WaitingRowsComponent {
  private readonly columns = inject(MarketColumnsService).count;

  /** The loading page was grey too, and nothing should be empty in between. */
  protected readonly isFirstScreen = !firstScreenStands();
  protected readonly rows = Array(12);
  protected readonly groups = computed(() => Array<undefined>(this.columns()));
}
