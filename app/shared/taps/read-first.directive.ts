import { Directive, effect, ElementRef, inject, input, untracked } from '@angular/core';
import { letRead } from './let-read';
import { READING_MS } from './meant-presses';

/** For buttons that come or change their meaning by themselves: the player must have had time to read them. */
@Directive({ selector: 'button[tqReadFirst]' })
export class ReadFirstDirective {
  /**
   * What the button does, as a text that changes when the meaning changes. Empty for a button that comes by itself and
   * never changes.
   */
  readonly meaning = input('', { alias: 'tqReadFirst' });
  /** For a button that comes by itself, and changes. */
  readonly isUnasked = input(false);
  /** Tells how long it must be in sight, for what the player needs less time to understand. */
  readonly readingMs = input((): number => READING_MS);

  constructor() {
    const { nativeElement: button } = inject<ElementRef<Element>>(ElementRef);
    let isShown = false;
    effect(() => {
      if (!this.meaning() || isShown || untracked(this.isUnasked))
        letRead(
          button,
          untracked(() => this.readingMs()()),
        );
      isShown = true;
    });
  }
}
