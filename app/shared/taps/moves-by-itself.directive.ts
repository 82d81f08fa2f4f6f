import { DestroyRef, Directive, ElementRef, inject } from '@angular/core';
import { hasJustPressed, letRead } from './meant-presses';

/**
 * For a part in which something comes and goes by itself, such as the note of a changed odd in the open ticket. What lies
 * below moves then, and must not take the press that was meant for its neighbour.
 */
@Directive({ selector: '[tqMovesByItself]' })
export class MovesByItselfDirective {
  constructor() {
    const { nativeElement: part } = inject<ElementRef<HTMLElement>>(ElementRef);
    let isShown = false;
    const size = new ResizeObserver(() => {
      if (isShown && !hasJustPressed()) letRead(part);
      isShown = true;
    });
    size.observe(part);
    inject(DestroyRef).onDestroy(() => size.disconnect());
  }
}
