import { Component, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { filter, map, mergeMap, pairwise, startWith, timer } from 'rxjs';
import { OddPipe } from '../../../platform/base/figures/odd.pipe';

const ODD_MARK_MS = 3000;

/** The odd of a pick. It is marked for a while when it has changed. */
@Component({
  selector: 'tq-ticket-odd',
  template: '&nbsp;&nbsp;{{ oddValue() | odd }}&nbsp;&nbsp;',
  styleUrl: './ticket-odd.component.css',
  imports: [OddPipe],
  host: {
    '[class.closed]': 'oddValue() === 0',
    '[class.up]': "oddChangeState() === 'up'",
    '[class.down]': "oddChangeState() === 'down'",
  },
})
export class TicketOddComponent {
  readonly oddValue = input.required<number>();

  protected readonly oddChangeState = toSignal(
    toObservable(this.oddValue).pipe(
      pairwise(),
      // An odd that closes or opens again has neither fallen nor risen.
      filter((odds) => !odds.includes(0)),
      mergeMap(([before, odd]) =>
        timer(ODD_MARK_MS).pipe(
          map(() => 'off'),
          startWith(before < odd ? 'up' : 'down'),
        ),
      ),
    ),
    { initialValue: 'off' },
  );
}
