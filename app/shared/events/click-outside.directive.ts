import { Directive, ElementRef, inject, output } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { fromEvent } from 'rxjs';

/**
 * Reports clicks outside its element, such as those that close a drop-down list. The first one only
 * arms it, since an element may hear the very click that made it appear.
 */
@Directive({ selector: '[tqClickOutside]' })
export class ClickOutsideDirective {
  readonly clickOutside = output<MouseEvent>();

  private armed = false;

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // The path stands even when the click has already taken its target off the page.
    fromEvent<MouseEvent>(document, 'click')
      .pipe(takeUntilDestroyed())
      .subscribe((event) => {
        if (event.composedPath().includes(host)) return;
        if (this.armed) this.clickOutside.emit(event);
        this.armed = true;
      });
  }
}
