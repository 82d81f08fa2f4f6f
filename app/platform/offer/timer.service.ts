import { Service } from '@angular/core';
import { defer, Observable, repeat, timer } from 'rxjs';
import { operatorNow } from '../base/requests/operator-time';
import { StateValue } from '../base/state/state-value';
import { isClosedForKickOff } from './kick-off';

const MINUTE_MS = 60_000;

/** One clock for all matches on the screen and on the slip. It tells them when to check whether they begin. */
@Service()
export class TimerService {
  private readonly clock = new StateValue(operatorNow());

  constructor() {
    this.init();
  }

  /**
   * Ticks at the beginning of each minute. Matches begin on a full minute, so their odds close in time, and
   * everywhere at once.
   */
  init(): void {
    defer(() => timer(MINUTE_MS - (operatorNow() % MINUTE_MS) + 1))
      .pipe(repeat())
      .subscribe(() => this.clock.publish(operatorNow()));
  }

  getCheckKickOffTimeObservable(): Observable<number> {
    return this.clock.changes;
  }

  /** The operator's time, in milliseconds since the epoch. What is computed from it is computed anew at each tick. */
  getTime(): number {
    this.clock.get();
    return operatorNow();
  }

  hideOddsWithKickOffTime(kickOffTime: number | string, time: number): boolean {
    return isClosedForKickOff(Number(kickOffTime), time);
  }
}
