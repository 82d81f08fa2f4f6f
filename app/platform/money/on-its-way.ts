import {
  catchError,
  defer,
  finalize,
  firstValueFrom,
  from,
  Observable,
  of,
  ReplaySubject,
  switchMap,
  takeUntil,
  timeout,
  timer,
} from 'rxjs';

/** Browsers have locks only on secure addresses. When a tab closes or crashes, its locks end. */
const locks = () => navigator.locks as LockManager | undefined;

/** After this time, all tabs have learned from the storage what another one has written. */
const wordTimeMs = 1000;

/**
 * When several tabs begin at the same moment, only one of them sends, because the storage is too slow to
 * tell them about each other. `name` is a lock, and the tab that gets it sends. The others complete
 * without an answer as soon as they hear of that tab. When they hear nothing in time, that tab is asleep,
 * and they send themselves.
 */
export function inTurn<T>(
  name: string,
  wordOfOtherTab: Observable<unknown>,
  send: () => Observable<T>,
): Observable<T> {
  return defer(() => {
    const manager = locks();
    if (!manager) return send();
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
      switchMap((isFirst) => (isFirst ? of(0) : timer(wordTimeMs))),
      takeUntil(wordOfOtherTab),
      switchMap(send),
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
