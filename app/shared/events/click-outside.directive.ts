import { Directive, ElementRef, inject, output } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { fromEvent } from 'rxjs';

/** Reports clicks outside its element, such as those that close a drop-down list. */
@Directive({ selector: '[tqClickOutside]' })
export class ClickOutsideDirective {
  readonly clickOutside = output<MouseEvent>();

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // The path stands even when the click has already taken its target off the page.
    fromEvent<MouseEvent>(document, 'click')
      .pipe(takeUntilDestroyed())
      .subscribe((event) => {
        if (!event.composedPath().includes(host)) this.clickOutside.emit(event);
      });
  }
}
