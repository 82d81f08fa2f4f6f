import {
  catchError,
  defer,
  finalize,
  firstValueFrom,
  Observable,
  of,
  ReplaySubject,
  timeout,
} from 'rxjs';

/** Browsers have locks only on secure addresses. A lock goes with its tab, however that ends. */
const locks = () => navigator.locks as LockManager | undefined;

/** Lets all tabs know, for as long as the request runs, that it is on its way. */
export function markOnItsWay<T>(id: string, request: Observable<T>): Observable<T> {
  return defer(() => {
    const ended = new ReplaySubject<void>(1);
    void locks()?.request(id, () => firstValueFrom(ended));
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
