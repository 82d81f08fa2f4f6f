import { DatePipe } from '@angular/common';
import { Component } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { map, timer } from 'rxjs';

/** The time of day, on the dial of twelve hours. */
@Component({
  selector: 'tq-time-clock',
  template: `<i class="icon-default-sm icon-clock" aria-hidden="true"></i> &nbsp;{{
      now() | date: 'hh:mm:ss'
    }}`,
  styles: `
    :host {
      display: inline-flex;
      align-items: center;
      color: var(--ink-muted);
    }
  `,
  imports: [DatePipe],
})
export class TimeClockComponent {
  protected readonly now = toSignal(timer(0, 1000).pipe(map(() => new Date())));
}
