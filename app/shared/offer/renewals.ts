import {
  catchError,
  defer,
  delayWhen,
  EMPTY,
  exhaustMap,
  filter,
  merge,
  Observable,
  of,
  startWith,
  switchMap,
} from 'rxjs';
import { operatorIsBack } from '../../platform/base/requests/retry-pause';
import type { TimerService } from '../../platform/offer/timer.service';
import { whenHandRests } from '../events/hand-rest';
import { ignoreFailure } from '../load-state';
import type { Matches, Visit } from './list-renewal.service';

/**
 * A match that has begun may stay in the operator's list for this time, also because his clock may differ
 * from that of the device.
 */
const FAREWELL_MS = 5 * 60_000;
/**
 * For this time after the player has arrived on a page, its list can still change without disturbing him.
 */
const ARRIVAL_MS = 500;

/**
 * Loads a list of matches again. The player has not asked for that. So he sees no spinner and no
 * error, and no row moves while his finger is near. The answer is dropped when the list has
 * changed in the meantime.
 */
export function renewals<T>(
  visits: Observable<Visit | undefined>,
  timerService: TimerService,
  matches: () => Matches,
  request: () => Observable<T>,
): Observable<T> {
  let askedAt = 0;
  let arrival = 0;
  /** A match without open odds is of no use in the list. Its odds close a little before the kick-off. */
  const hasBegun = ({ kickOffTime }: { kickOffTime: number }) =>
    timerService.hideOddsWithKickOffTime(kickOffTime, timerService.getTime()) &&
    kickOffTime + FAREWELL_MS > askedAt;
  const begins = timerService
    .getCheckKickOffTimeObservable()
    .pipe(filter(() => !document.hidden && !!matches()?.some(hasBegun)));
  const ask = defer(() => {
    const former = matches();
    if (!former) return EMPTY;
    askedAt = timerService.getTime();
    return request().pipe(
      catchError(ignoreFailure),
      delayWhen(() => (Date.now() - arrival < ARRIVAL_MS ? of(true) : whenHandRests())),
      filter(() => matches() === former),
    );
  });
  return visits.pipe(
    switchMap((visit) => {
      if (!visit) return EMPTY;
      arrival = visit.arrival;
      // Without a connection, the list may have missed new matches.
      const changes = merge(begins, operatorIsBack);
      return visit.isReturn ? changes.pipe(startWith(undefined)) : changes;
    }),
    exhaustMap(() => ask),
  );
}
