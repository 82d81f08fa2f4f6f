import { Directive, ElementRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { fromEvent, map, merge } from 'rxjs';
import { IonScrollListenerService } from './ion-scroll-listener.service';

/** Reports the scrolling of a content area, without a redraw of its page. */
@Directive({ selector: '[ionScrollListener]' })
export class IonScrollListenerDirective {
  constructor() {
    const content = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const service = inject(IonScrollListenerService);
    merge(
      fromEvent(content, 'ionScrollStart').pipe(map(() => 'start')),
      fromEvent(content, 'ionScrollEnd').pipe(map(() => 'end')),
    )
      .pipe(takeUntilDestroyed())
      .subscribe((event) => service.sendContentScrollEvent(event));
  }
}
