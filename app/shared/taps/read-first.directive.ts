import { Directive, effect, ElementRef, inject, input } from '@angular/core';
import { isExpected, letRead } from './meant-presses';

/** For buttons that come or change their meaning by themselves: the player must have had time to read them. */
@Directive({ selector: 'button[tqReadFirst]' })
export class ReadFirstDirective {
  /**
   * What the button does, as a text that changes when the meaning changes. Empty for a button that comes by itself and
   * never changes.
   */
  readonly meaning = input('', { alias: 'tqReadFirst' });

  constructor() {
    const { nativeElement: button } = inject<ElementRef<HTMLElement>>(ElementRef);
    let isShown = false;
    effect(() => {
      if (!this.meaning() || (isShown && !isExpected(button))) letRead(button);
      isShown = true;
    });
  }
}
