import {
  catchError,
  defer,
  finalize,
  firstValueFrom,
  from,
  Observable,
  of,
  race,
  ReplaySubject,
  switchMap,
  take,
  timeout,
  timer,
} from 'rxjs';

/** Browsers have locks only on secure addresses. When a tab closes or crashes, its locks end. */
const locks = () => navigator.locks as LockManager | undefined;

/** After this time, all tabs have learned from the storage what another one has written. */
const wordTimeMs = 1000;

/**
 * When several tabs begin at the same moment, only one of them sends, because the storage is too slow to
 * tell them about each other. `name` is a lock, and the tab that gets it begins at once. The others begin
 * when they hear of that tab, so that they find what it has sent. When they hear nothing in `longestMs`, that tab
 * is asleep.
 */
export function inTurn<T>(
  name: string,
  wordOfOtherTab: Observable<unknown>,
  begin: () => Observable<T>,
  longestMs = wordTimeMs,
): Observable<T> {
  return defer(() => {
    const manager = locks();
    if (!manager) return begin();
    const ended = new ReplaySubject<void>(1);
    const hasTurn = new Promise<boolean>((resolve) => {
      manager
        .request(name, { ifAvailable: true }, (lock) => {
          resolve(lock !== null);
          return firstValueFrom(ended);
        })
        // When the browser refuses locks, the tab sends as if there were none.
        .catch(() => resolve(true));
    });
    return from(hasTurn).pipe(
      switchMap((isFirst) => (isFirst ? of(0) : race(timer(longestMs), wordOfOtherTab))),
      take(1),
      switchMap(begin),
      finalize(() => ended.next()),
    );
  });
}

/** Holds a lock while the request runs, so that other tabs know that it is on its way. */
export function markOnItsWay<T>(id: string, request: Observable<T>): Observable<T> {
  return defer(() => {
    const ended = new ReplaySubject<void>(1);
    void locks()
      ?.request(id, () => firstValueFrom(ended))
      .catch(() => undefined);
    return request.pipe(finalize(() => ended.next()));
  });
}

/**
 * Emits when no tab is sending this request any more. It does not wait longer than `longestMs`, because a
 * tab that sends may be asleep.
 */
export function noLongerOnItsWay(id: string, longestMs: number): Observable<unknown> {
  return defer(() => locks()?.request(id, () => undefined) ?? of(undefined)).pipe(
    timeout(longestMs),
    catchError(() => of(undefined)),
  );
}
