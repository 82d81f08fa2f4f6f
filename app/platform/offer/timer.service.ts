import { Service } from '@angular/core';
import { defer, Observable, repeat, timer } from 'rxjs';
import { StateValue } from '../base/state-value';
import { isClosedForKickOff } from './kick-off';

const MINUTE_MS = 60_000;

/** One clock for all matches on the screen and on the slip. It tells them when to check whether they begin. */
@Service()
export class TimerService {
  private readonly clock = new StateValue(Date.now());

  constructor() {
    this.init();
  }

  /**
   * Ticks at the beginning of each minute. Matches begin on a full minute, so their odds close in time, and
   * everywhere at once.
   */
  init(): void {
    defer(() => timer(MINUTE_MS - (Date.now() % MINUTE_MS) + 1))
      .pipe(repeat())
      .subscribe(() => this.clock.publish(Date.now()));
  }

  getCheckKickOffTimeObservable(): Observable<number> {
    return this.clock.changes;
  }

  /** The time of the last tick, in milliseconds since the epoch. */
  getTime(): number {
    return this.clock.get();
  }

  hideOddsWithKickOffTime(kickOffTime: number | string, time: number): boolean {
    return isClosedForKickOff(Number(kickOffTime), time);
  }
}
