import { Service } from '@angular/core';
import { distinctUntilChanged, map, Observable, skip } from 'rxjs';
import { toLocalDay } from '../base/figures/local-time';
import { operatorNow } from '../base/requests/operator-time';
import { StateValue } from '../base/state/state-value';
import { closingBefore, isClosedForKickOff } from './kick-off';

const MINUTE_MS = 60_000;

/** One clock for all matches on the screen and on the slip. It tells them when to check whether they begin. */
@Service()
export class TimerService {
  private readonly clock = new StateValue(operatorNow());
  private nextTick = Infinity;
  private timer?: ReturnType<typeof setTimeout>;

  constructor() {
    this.init();
    // No timer runs while the device sleeps.
    document.addEventListener('visibilitychange', () => {
      if (!document.hidden) this.clock.publish(operatorNow());
    });
  }

  /**
   * Ticks at the beginning of each minute, when nearly all odds close, and whenever else those of a match
   * close that somebody has asked about. They all ask again at each tick.
   */
  init(): void {
    const now = operatorNow();
    this.tickAt(now - (now % MINUTE_MS) + MINUTE_MS + 1);
  }

  getCheckKickOffTimeObservable(): Observable<number> {
    return this.clock.changes;
  }

  /** The operator's time, in milliseconds since the epoch. What is computed from it is computed anew at each tick. */
  getTime(): number {
    this.clock.get();
    return operatorNow();
  }

  /** Emits after midnight, when "today" means another day. */
  whenDayBegins(): Observable<unknown> {
    return this.clock.changes.pipe(map(toLocalDay), distinctUntilChanged(), skip(1));
  }

  hideOddsWithKickOffTime(kickOffTime: number | string, time: number): boolean {
    const isClosed = isClosedForKickOff(Number(kickOffTime), time);
    if (!isClosed) this.tickAt(closingBefore(Number(kickOffTime)));
    return isClosed;
  }

  /** Moves the next tick forward to this time; a later one waits for its turn. */
  private tickAt(time: number): void {
    if (!(time < this.nextTick)) return;
    clearTimeout(this.timer);
    this.nextTick = time;
    this.timer = setTimeout(() => {
      this.nextTick = Infinity;
      this.init();
      this.clock.publish(operatorNow());
    }, time - operatorNow());
  }
}
