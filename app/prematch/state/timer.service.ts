import { Service } from '@angular/core';
import { Observable, timer } from 'rxjs';
import { StateValue } from '../../platform/base/state-value';

const FIRST_TICK_MS = 5_000;
const TICK_MS = 50_000;
/** Odds close this long before the kick-off, so that nobody bets on a match that has begun. */
const CLOSED_BEFORE_KICK_OFF_MS = 60_000;

/** One clock for all matches on the screen. It tells them when to check whether they begin. */
@Service()
export class TimerService {
  private readonly clock = new StateValue(Date.now());

  constructor() {
    this.init();
  }

  init(): void {
    timer(FIRST_TICK_MS, TICK_MS).subscribe(() => this.clock.publish(Date.now()));
  }

  getCheckKickOffTimeObservable(): Observable<number> {
    return this.clock.changes;
  }

  /** The time of the last tick, in milliseconds since the epoch. */
  getTime(): number {
    return this.clock.get();
  }

  hideOddsWithKickOffTime(kickOffTime: number | string, time: number): boolean {
    return Number(kickOffTime) < time + CLOSED_BEFORE_KICK_OFF_MS;
  }
}
