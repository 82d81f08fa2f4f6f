/*
 * Checks when renewals asks for a list again and when it lets the answer replace the list.
 * showList subscribes to it under a fake clock and stores what it emits, as a page would. The
 * tests drive it from outside by passing time, publishing visits and answering the recorded
 * requests by hand.
 */
import { Subject } from 'rxjs';
import { operatorIsBack } from '../../platform/base/requests/retry-pause';
import { StateValue } from '../../platform/base/state/state-value';
import type { PrematchMatch } from '../../platform/offer/offer-records';
import type { TimerService } from '../../platform/offer/timer.service';
import type { Visit } from './list-renewal.service';
import { renewals } from './renewals';

const MINUTE = 60_000;
const start = new Date(2030, 4, 3, 17, 45).getTime();

/** Shows a list whose first match begins in ten minutes. */
function showList() {
  // Comes first, because the code under test reads Date.now and waits on timers, and both must
  // follow the fake clock.
  vi.useFakeTimers({ now: start });
  // The minutes count from the start, not from the present time, so the same numbers mean the same
  // matches throughout a test.
  const matchesAt = (...minutes: number[]) =>
    minutes.map((minute) => ({ kickOffTime: start + minute * MINUTE }) as PrematchMatch);
  const clock = new StateValue(start);
  const timerService = {
    getCheckKickOffTimeObservable: () => clock.changes,
    getTime: () => Date.now(),
    // Odds close one minute before the kick-off. A match at minute 10 thus counts as begun once
    // minute 9 has passed.
    hideOddsWithKickOffTime: (kickOff: number, time: number) => kickOff < time + MINUTE,
  } as TimerService;
  const visit = new StateValue<Visit | undefined>({ arrival: start, isReturn: false });
  const requests: Subject<PrematchMatch[]>[] = [];
  // An object, so that renewals sees the present list through its callback even after a test has
  // replaced it.
  const list = { matches: matchesAt(10, 20) };
  renewals(
    visit.changes,
    timerService,
    () => list.matches,
    () => (requests.push(new Subject()), requests.at(-1)!),
  ).subscribe((matches) => (list.matches = matches));
  return {
    list,
    visit,
    requests,
    matchesAt,
    passTime: (minutes: number) => {
      // Timers run before the clock is published, so an answer that was waiting reaches the list
      // before the list is checked for matches that have begun.
      vi.advanceTimersByTime(minutes * MINUTE);
      clock.publish(Date.now());
    },
  };
}

describe('a list of matches', () => {
  afterEach(() => vi.useRealTimers());

  it('is loaded again when a match begins, until the operator has removed that match', () => {
    const { list, requests, matchesAt, passTime } = showList();
    passTime(8);
    expect(requests).toHaveLength(0);
    // At minute 9.5 the first match has closed. The answer still contains it, so the check at 10.5
    // asks again. The second answer begins at minute 20, and the check at 11.5 finds nothing to
    // do.
    passTime(1.5);
    requests[0].next(matchesAt(10, 20));
    requests[0].complete();
    passTime(1);
    requests[1].next(matchesAt(20, 30));
    requests[1].complete();
    passTime(1);
    expect(requests).toHaveLength(2);
    expect(list.matches).toEqual(matchesAt(20, 30));
  });

  it('stays as it is while the player moves the pointer or has changed it', () => {
    const { list, requests, matchesAt, passTime } = showList();
    const former = list.matches;
    passTime(10);
    requests[0].next(matchesAt(20, 30));
    for (let times = 0; times < 5; times++) {
      // Each move comes before the pointer has rested long enough, so the answer stays held back
      // for all 4.5 seconds.
      vi.advanceTimersByTime(900);
      document.dispatchEvent(new Event('pointermove'));
    }
    expect(list.matches).toBe(former);

    // A new array marks the list as changed, because renewals compares it by identity. The answer
    // held back is then dropped.
    const chosen = (list.matches = matchesAt(40));
    vi.advanceTimersByTime(2000);
    expect(list.matches).toBe(chosen);
  });

  it('is loaded again when the player returns to its page, and changes at once then', () => {
    const { list, visit, requests, matchesAt, passTime } = showList();
    // Without a visit the clock is not listened to, so the match at minute 10 causes no request.
    visit.publish(undefined);
    passTime(10);
    expect(requests).toHaveLength(0);
    visit.publish({ arrival: Date.now(), isReturn: true });
    // No time has passed since the arrival, so the answer is let through at once and no timer has
    // to run.
    requests[0].next(matchesAt(20, 30));
    expect(list.matches).toEqual(matchesAt(20, 30));
  });

  it('is loaded again after a lost connection', () => {
    const { requests } = showList();
    operatorIsBack.next();
    expect(requests).toHaveLength(1);
  });

  it('stays after a failure, and is loaded again', () => {
    vi.spyOn(console, 'error').mockReturnValue();
    const { list, requests, matchesAt, passTime } = showList();
    passTime(10);
    // The failure ends only this request. One minute later the match at minute 10 is still in the
    // list, and the next check asks again.
    requests[0].error(new Error('offline'));
    expect(list.matches).toEqual(matchesAt(10, 20));
    passTime(1);
    expect(requests).toHaveLength(2);
  });
});
