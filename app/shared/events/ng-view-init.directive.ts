import { afterNextRender, Directive, output } from '@angular/core';

/** Emits once, when the element and its content are on the page. */
@Directive({ selector: '[ngViewInit]' })
export class NgViewInitDirective {
  readonly ngViewInit = output<void>();

  constructor() {
    // The listener may change values that the page is just drawing, so it is called after that.
    afterNextRender(() => setTimeout(() => this.ngViewInit.emit()));
  }
}
