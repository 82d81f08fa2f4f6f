import { DestroyRef, Directive, ElementRef, inject, output } from '@angular/core';

/** Reports clicks outside its element, such as those that close a drop-down list. */
@Directive({ selector: '[tqClickOutside]' })
export class ClickOutsideDirective {
  readonly clickOutside = output<MouseEvent>();

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const createdAt = performance.now();
    const listening = new AbortController();
    document.addEventListener(
      'click',
      (event) => {
        // The click that opened the element still travels up to the document.
        const opening = event.timeStamp <= createdAt;
        if (!opening && !event.composedPath().includes(host)) this.clickOutside.emit(event);
      },
      { signal: listening.signal },
    );
    inject(DestroyRef).onDestroy(() => listening.abort());
  }
}
