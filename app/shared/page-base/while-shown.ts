import { ElementRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import {
  distinctUntilChanged,
  EMPTY,
  filter,
  fromEvent,
  map,
  merge,
  Observable,
  share,
  startWith,
  switchMap,
} from 'rxjs';

const pagesThat = (notice: string, isShown: boolean) =>
  fromEvent(document, notice, { capture: true }).pipe(map(({ target }) => ({ target, isShown })));

/** Each page that is opened, left or shown again. A list has hundreds of rows, and they all hear of it from here. */
const visits = merge(pagesThat('ionViewWillEnter', true), pagesThat('ionViewDidLeave', false)).pipe(
  share(),
);

/**
 * Subscribes for as long as the player sees the page of this component, and anew each time he comes back to it.
 * Pages below another one stay alive, but need nothing from the operator.
 */
export function whileShown<T>(source: Observable<T>): Observable<T> {
  const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  return visits.pipe(
    filter(({ target }) => target === host.closest('.ion-page')),
    map(({ isShown }) => isShown),
    startWith(true),
    distinctUntilChanged(),
    switchMap((isShown) => (isShown ? source : EMPTY)),
  );
}

/** Follows a topic in the same way. Its messages do not come here, but to those who wait for their kind. */
export function followWhileShown(topic: Observable<never>): void {
  whileShown(topic).pipe(takeUntilDestroyed()).subscribe();
}
