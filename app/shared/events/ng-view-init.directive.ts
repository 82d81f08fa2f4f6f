import { afterNextRender, Directive, output } from '@angular/core';

/** Tells once that the element and its content stand on the page. */
@Directive({ selector: '[ngViewInit]' })
export class NgViewInitDirective {
  readonly ngViewInit = output<void>();

  constructor() {
    // The listener may change what the page is just drawing.
    afterNextRender(() => setTimeout(() => this.ngViewInit.emit()));
  }
}
