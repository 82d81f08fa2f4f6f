/*
 * Shows the time left until `end` and refreshes it every second while the countdown is ticking.
 * Each tick reads the operator's clock again instead of subtracting a second, so late ticks do not
 * add up to an error.
 */
import { Component, computed, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { NEVER, switchMap, takeWhile, timer } from 'rxjs';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import { operatorNow } from '../../platform/base/requests/operator-time';
import { timeLeft } from './time-left';

/** The time until a round begins or ends. The desktop names the units below. */
@Component({
  selector: 'tq-countdown',
  template: `
    @for (figure of figures(); track $index) {
      @if (!$first) {
        <span>:</span>
      }
      <span>{{ figure }}</span>
    }
    @if (viewTypeService.isViewTypeDesktop()) {
      @for (unit of units; track unit) {
        <small [style.grid-column]="2 * $index + 1">{{ unit | translate }}</small>
      }
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: repeat(7, auto);
      justify-items: center;
      font-size: var(--fs-22);
      font-weight: var(--fw-odd);
      line-height: 1.75rem;
    }
    small {
      min-width: 56px;
      color: var(--ink-muted);
      font-size: var(--fs-11);
      font-weight: var(--fw-label);
      line-height: 0.875rem;
      text-align: center;
      text-transform: uppercase;
    }
  `,
  host: { role: 'timer' },
  imports: [TranslatePipe],
})
export class CountdownComponent {
  protected readonly viewTypeService = inject(ViewTypeService);

  /** Milliseconds since the epoch. */
  readonly end = input.required<number | undefined>();
  readonly isTicking = input.required<boolean>();

  /**
   * In the order of the figures. The colons take the even columns of the grid, so the unit at
   * index 1 belongs in column 3.
   */
  protected readonly units = ['date.day', 'date.hour', 'date.minute', 'date.second'];
  /**
   * A new `end` or a stop replaces the running timer through `switchMap`. The `true` lets one tick
   * pass after the end, which turns the figures into `--` before the timer stops.
   */
  private readonly tick = toSignal(
    toObservable(computed(() => (this.isTicking() ? this.end() : undefined))).pipe(
      switchMap((end) =>
        end === undefined
          ? NEVER
          : timer(0, 1000).pipe(takeWhile(() => operatorNow() <= end, true)),
      ),
    ),
  );
  protected readonly figures = computed(() => {
    // Read only for the dependency: it makes the figures compute anew with every tick.
    this.tick();
    return timeLeft(this.end(), operatorNow());
  });
}
