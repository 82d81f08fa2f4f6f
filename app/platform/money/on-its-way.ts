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

/** Browsers have locks only on secure addresses. A lock goes with its tab, however that ends. */
const locks = () => navigator.locks as LockManager | undefined;

/** By then the storage has told every tab what one of them wrote. */
const wordTimeMs = 1000;

/**
 * Of tabs that begin in the same instant only one sends: the storage is too slow to tell them apart.
 * The others end without an answer when they hear of it. A tab that has the turn and says nothing has
 * fallen asleep with it, and stops nobody.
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
        // A browser that refuses locks is like one without them.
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

/** Lets all tabs know, for as long as the request runs, that it is on its way. */
export function markOnItsWay<T>(id: string, request: Observable<T>): Observable<T> {
  return defer(() => {
    const ended = new ReplaySubject<void>(1);
    void locks()
      ?.request(id, () => firstValueFrom(ended))
      .catch(() => undefined);
    return request.pipe(finalize(() => ended.next()));
  });
}

/** Emits once no tab has the request on its way any more, or when a sleeping one has had its time. */
export function noLongerOnItsWay(id: string, longestMs: number): Observable<unknown> {
  return defer(() => locks()?.request(id, () => undefined) ?? of(undefined)).pipe(
    timeout(longestMs),
    catchError(() => of(undefined)),
  );
}
