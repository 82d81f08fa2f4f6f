import { Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { PickResult } from '../../platform/ticket/ticket-arithmetic';

const marks: Record<PickResult, { style: string; name: string }> = {
  [PickResult.won]: { style: 'odd-status-win', name: 'played_ticket.pick_won' },
  [PickResult.open]: { style: 'odd-status-unknown', name: 'played_ticket.pick_open' },
  [PickResult.cancelled]: { style: 'odd-status-canceled', name: 'played_ticket.pick_cancelled' },
  [PickResult.lost]: { style: 'odd-status-loss', name: 'played_ticket.pick_lost' },
};

/** The round sign that tells how a pick has ended. */
@Component({
  selector: 'tq-result-mark',
  template: `
    <span
      class="odd-status--mark"
      role="img"
      [class]="mark().style"
      [attr.aria-label]="mark().name | translate"
    ></span>
  `,
  styleUrl: './result-mark.component.css',
  imports: [TranslatePipe],
})
export class ResultMarkComponent {
  readonly result = input.required<PickResult>();

  protected readonly mark = computed(() => marks[this.result()]);
}
