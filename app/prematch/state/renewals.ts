import {
  catchError,
  defer,
  delayWhen,
  EMPTY,
  exhaustMap,
  filter,
  fromEvent,
  merge,
  Observable,
  of,
  startWith,
  switchMap,
  tap,
} from 'rxjs';
import { ignoreTapsOnMoved, whenHandRests } from '../../shared/events/hand-rest';
import type { Matches, Visit } from './list-renewal.service';
import { ignoreFailure } from './load-state';
import type { TimerService } from './timer.service';

/** The operator may list a match a little longer, and his clock may differ from that of the device. */
const FAREWELL_MS = 5 * 60_000;
/** A page that has just come into sight can still change without disturbing anybody. */
const ARRIVAL_MS = 500;
const matchRows = 'tq-match-top, tq-match-top-desk, tq-match-card';

/**
 * New answers for a list of matches. The player has not asked for them: he sees no wait and no failure, and
 * no row moves under his finger. An answer is dropped when the list was changed meanwhile.
 */
export function renewals<T>(
  visits: Observable<Visit | undefined>,
  timerService: TimerService,
  matches: () => Matches,
  request: () => Observable<T>,
): Observable<T> {
  let askedAt = 0;
  let arrival = 0;
  /** Odds close a little before the kick-off: from then on the row is of no use. */
  const hasBegun = ({ kickOffTime }: { kickOffTime: number }) =>
    timerService.hideOddsWithKickOffTime(kickOffTime, Date.now()) &&
    kickOffTime + FAREWELL_MS > askedAt;
  const begins = merge(
    timerService.getCheckKickOffTimeObservable(),
    fromEvent(document, 'visibilitychange'),
  ).pipe(filter(() => !document.hidden && !!matches()?.some(hasBegun)));
  const ask = defer(() => {
    const former = matches();
    if (!former) return EMPTY;
    askedAt = Date.now();
    return request().pipe(
      catchError(ignoreFailure),
      delayWhen(() => (Date.now() - arrival < ARRIVAL_MS ? of(true) : whenHandRests())),
      filter(() => matches() === former),
      tap(() => ignoreTapsOnMoved(matchRows)),
    );
  });
  return visits.pipe(
    switchMap((visit) => {
      if (!visit) return EMPTY;
      arrival = visit.arrival;
      return visit.isReturn ? begins.pipe(startWith(undefined)) : begins;
    }),
    exhaustMap(() => ask),
  );
}
