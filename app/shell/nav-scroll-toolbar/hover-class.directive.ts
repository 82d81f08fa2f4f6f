import { Directive, ElementRef, inject, input } from '@angular/core';

/** Puts a class on its element while the mouse is over it. */
@Directive({ selector: '[hover-class]' })
export class HoverClassDirective {
  readonly hoverClass = input.required<string>({ alias: 'hover-class' });

  constructor() {
    const { nativeElement } = inject<ElementRef<HTMLElement>>(ElementRef);
    // Listeners of Angular would check the page for changes; setting a class needs no such check.
    nativeElement.addEventListener('mouseenter', () =>
      nativeElement.classList.add(this.hoverClass()),
    );
    nativeElement.addEventListener('mouseleave', () =>
      nativeElement.classList.remove(this.hoverClass()),
    );
  }
}
