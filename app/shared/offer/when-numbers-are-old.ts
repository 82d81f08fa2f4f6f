import { inject } from '@angular/core';
import { distinctUntilChanged, filter, map, Observable, skip, switchMap } from 'rxjs';
import { operatorNow } from '../../platform/base/requests/operator-time';
import { TimerService } from '../../platform/offer/timer.service';
import { whenHandRests } from '../events/hand-rest';
import { whileShown } from '../page-base/while-shown';

const MINUTE_MS = 60_000;

/**
 * Matches leave the offer when they begin, mostly at a full five minutes. This emits a minute later, so that the
 * numbers beside sports and leagues are loaded again, but only while the player sees the page of this component.
 * Call it in a field or a constructor.
 */
export function whenNumbersAreOld(): Observable<unknown> {
  return whileShown(inject(TimerService).getCheckKickOffTimeObservable()).pipe(
    filter(() => !document.hidden),
    map(() => Math.floor((operatorNow() - MINUTE_MS) / (5 * MINUTE_MS))),
    distinctUntilChanged(),
    skip(1),
    // A league without matches leaves its list, and the rows below it move.
    switchMap(() => whenHandRests()),
  );
}
