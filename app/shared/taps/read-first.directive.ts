import { Directive, effect, ElementRef, inject, input } from '@angular/core';
import { letRead } from './meant-presses';

/** For what comes, moves or changes its meaning by itself: the player must have had time to read it. */
@Directive({ selector: '[tqReadFirst]' })
export class ReadFirstDirective {
  /**
   * What the button does, or what moves the group, as a text that changes with it. Empty for a button that comes by
   * itself and never changes.
   */
  readonly meaning = input('', { alias: 'tqReadFirst' });

  constructor() {
    const { nativeElement: part } = inject<ElementRef<HTMLElement>>(ElementRef);
    let isShown = false;
    effect(() => {
      if (!this.meaning() || isShown) letRead(part);
      isShown = true;
    });
  }
}
