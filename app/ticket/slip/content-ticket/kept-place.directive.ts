import { afterNextRender, Directive, ElementRef, inject, Injector, input } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { fromEvent } from 'rxjs';
import { isByKeyboard } from '../../../shared/events/is-by-keyboard';

/** Its place in the page, however that is scrolled, and without the way that it may still travel. */
const topOf = (part: Element | null): number =>
  part instanceof HTMLElement ? part.offsetTop + topOf(part.offsetParent) : 0;

const removeButton = '.ticket-tip .icon-btn';

export const removeButtonsIn = (list: Element): HTMLElement[] => [
  ...list.querySelectorAll<HTMLElement>(removeButton),
];

/** When it has gone, this is the next one. */
export function removeButtonAt(list: Element, number: number): HTMLElement | undefined {
  const buttons = removeButtonsIn(list);
  return buttons[Math.min(number, buttons.length - 1)];
}

/**
 * Whoever removes several picks presses where the first "x" was, so the next one is scrolled there. For that, a scrolled
 * list keeps its height until something else is pressed, the mouse leaves it, or a finger scrolls it.
 */
@Directive({
  host: {
    '(pointercancel)': 'letGo()',
    '(pointerleave)': "$event.pointerType === 'mouse' && letGo()",
  },
})
export class KeptPlaceDirective {
  private readonly list = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);

  /**
   * What scrolls the picks. On an upright terminal, this has no height: its list scrolls by itself, and the next "x" does
   * not come to the finger.
   */
  readonly scroller = input<Element>();

  constructor() {
    fromEvent<MouseEvent>(document, 'click')
      .pipe(takeUntilDestroyed())
      .subscribe((press) => {
        const button = (press.target as Element).closest<HTMLElement>(removeButton);
        if (button && !isByKeyboard(press)) this.keepPlace(button);
        else this.letGo();
      });
  }

  private keepPlace(button: HTMLElement): void {
    const scroller = this.scroller();
    if (!scroller?.clientHeight) return;
    const number = removeButtonsIn(this.list).indexOf(button);
    const height = this.list.offsetHeight;
    const { scrollTop } = scroller;
    const way = scrollTop - topOf(button);
    const bringNext = () => {
      const next = removeButtonAt(this.list, number);
      if (!next) return this.letGo();
      if (scrollTop > 0) this.list.style.minHeight = `${height}px`;
      scroller.scrollTop = topOf(next) + way;
    };
    afterNextRender(bringNext, { injector: this.injector });
  }

  protected letGo(): void {
    this.list.style.minHeight = '';
  }
}
