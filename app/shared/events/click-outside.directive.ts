import { Directive, ElementRef, inject, output } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { fromEvent } from 'rxjs';

/**
 * Reports clicks outside its element, for example to close a drop-down list. It ignores the first click,
 * which may be the one that opened the list.
 */
@Directive({ selector: '[tqClickOutside]' })
export class ClickOutsideDirective {
  readonly clickOutside = output<MouseEvent>();

  private armed = false;

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // `composedPath` also works when the click has already removed the clicked element from the page.
    fromEvent<MouseEvent>(document, 'click')
      .pipe(takeUntilDestroyed())
      .subscribe((event) => {
        if (event.composedPath().includes(host)) return;
        if (this.armed) this.clickOutside.emit(event);
        this.armed = true;
      });
  }
}
