import { Component, input, output } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { EMPTY, map, Observable, switchMap, takeWhile, tap, timer } from 'rxjs';
import { numberOf } from '../../../platform/base/configuration/settings';
import { operatorNow } from '../../../platform/base/requests/operator-time';

/** Counts the seconds until an offer ends, and emits once when it has ended. */
@Component({
  selector: 'tq-tablet-prepayment-countdown',
  template: `
    @if (secund() !== undefined) {
      @if (withMessage()) {
        {{ 'prepayout.expire-message' | translate: { secund: secund(), timeout } }}
      } @else {
        {{ secund() }}s
      }
    }
  `,
  imports: [TranslatePipe],
})
export class TabletPrepaymentCountdownComponent {
  /** Milliseconds since the epoch. */
  readonly date = input<number>();
  readonly withMessage = input(false);
  readonly cashoutTimeout = output();

  /** Minutes until the operator makes the next offer for the ticket. */
  protected readonly timeout = Math.ceil(
    (numberOf('B_PREPAYMENT_TIMEOUT_FOR_SAME_TICKET') ?? 0) / 60,
  );
  protected readonly secund = toSignal(
    toObservable(this.date).pipe(
      switchMap((date) => (date === undefined ? EMPTY : this.countDown(date))),
    ),
  );

  private countDown(date: number): Observable<number> {
    const seconds = Math.ceil((date - operatorNow()) / 1000);
    return timer(0, 1000).pipe(
      map((tick) => seconds - 1 - tick),
      tap((left) => left < 0 && this.cashoutTimeout.emit()),
      takeWhile((left) => left >= 0),
    );
  }
}
