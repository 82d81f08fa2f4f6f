import {
  booleanAttribute,
  Directive,
  effect,
  ElementRef,
  inject,
  input,
  untracked,
} from '@angular/core';
import { letRead } from './let-read';
import { DOUBLE_CLICK_MS, READING_MS } from './meant-presses';

/** For buttons that come or change their meaning by themselves: the player must have had time to read them. */
@Directive({ selector: 'button[tqReadFirst]' })
export class ReadFirstDirective {
  /**
   * What the button does, as a text that changes when the meaning changes. Empty for a button that comes by itself and
   * never changes.
   */
  readonly meaning = input('', { alias: 'tqReadFirst' });
  /** The odds of a running match change every second, and the player must have time to press in between. */
  readonly isAboutOdds = input(false, { transform: booleanAttribute });

  constructor() {
    const { nativeElement: button } = inject<ElementRef<Element>>(ElementRef);
    let isShown = false;
    effect(() => {
      const ms = untracked(this.isAboutOdds) ? DOUBLE_CLICK_MS : READING_MS;
      if (!this.meaning() || isShown) letRead(button, ms);
      isShown = true;
    });
  }
}
