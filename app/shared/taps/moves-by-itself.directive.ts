import { DestroyRef, Directive, ElementRef, inject } from '@angular/core';
import { hasJustActed, tellMove } from './meant-presses';

const places = (part: Element): Map<Element, { inWindow: number; inPart: number }> => {
  const start = part.getBoundingClientRect().top;
  const controls = Array.from(part.querySelectorAll('button, input'), (control) => {
    const { top } = control.getBoundingClientRect();
    return [control, { inWindow: Math.round(top), inPart: Math.round(top - start) }] as const;
  });
  return new Map(controls);
};

/**
 * For a part in which something comes and goes by itself, such as the note of a changed odd in the open ticket. What lies
 * below moves then, and must not take the press that was meant for its neighbour.
 */
@Directive({ selector: '[tqMovesByItself]' })
export class MovesByItselfDirective {
  constructor() {
    const { nativeElement: part } = inject<ElementRef<HTMLElement>>(ElementRef);
    let before = places(part);
    const size = new ResizeObserver(() => {
      const now = places(part);
      if (!hasJustActed()) {
        for (const [control, { inWindow, inPart }] of now) {
          const earlier = before.get(control);
          // What scrolls keeps its place in the part, and what sticks to the edge keeps that in the window.
          const hasMoved = earlier && earlier.inWindow !== inWindow && earlier.inPart !== inPart;
          if (hasMoved) tellMove(control);
        }
      }
      before = now;
    });
    size.observe(part);
    inject(DestroyRef).onDestroy(() => size.disconnect());
  }
}
