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
  startWith,
  switchMap,
} from 'rxjs';

const pagesThat = (notice: string): Observable<EventTarget | null> =>
  fromEvent(document, notice, { capture: true }).pipe(map(({ target }) => target));

/**
 * Subscribes for as long as the player sees the page of this component. Pages below another one stay alive, but
 * need nothing from the operator.
 */
export function followWhileShown(messages: Observable<unknown>): void {
  const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const isOwn = (page: EventTarget | null) => page === host.closest('.ion-page');
  merge(
    pagesThat('ionViewWillEnter').pipe(
      filter(isOwn),
      map(() => true),
    ),
    pagesThat('ionViewDidLeave').pipe(
      filter(isOwn),
      map(() => false),
    ),
  )
    .pipe(
      startWith(true),
      distinctUntilChanged(),
      switchMap((isShown) => (isShown ? messages : EMPTY)),
      takeUntilDestroyed(),
    )
    .subscribe();
}
