import { Component } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { map, timer } from 'rxjs';
import { toExactTime } from '../../platform/base/figures/local-time';
import { operatorNow } from '../../platform/base/requests/operator-time';

/** The time of day with its seconds. */
@Component({
  selector: 'tq-time-clock',
  template: `<i class="icon-default-sm icon-clock" aria-hidden="true"></i> &nbsp;{{ now() }}`,
  styles: `
    :host {
      display: inline-flex;
      align-items: center;
      color: var(--ink-muted);
    }
  `,
})
export class TimeClockComponent {
  protected readonly now = toSignal(timer(0, 1000).pipe(map(() => toExactTime(operatorNow()))));
}
