import {
  afterNextRender,
  DestroyRef,
  Directive,
  effect,
  ElementRef,
  inject,
  input,
} from '@angular/core';
import { fromEvent, switchMap, take } from 'rxjs';
import { latePart } from '../client-parts';
import type { MouseDrag } from './mouse-drag';

/** After this time the changed items have their new places. */
const settleMs = 20;

/**
 * Keeps the selected item of a horizontal strip in view and lets a mouse drag the strip. The items are
 * the direct children; each carries its value in the attribute "targetValue".
 */
@Directive({ selector: '[horizontalScroll]' })
export class HorizontalScrollDirective {
  private readonly strip = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly selectedValue = input<string | number | null>();
  /** Distance of the selected item from the edge of the strip, in widths of the item. */
  readonly offsetScaleFactor = input(0.6);

  private timer: ReturnType<typeof setTimeout> | undefined;
  private aligned: number | undefined;

  constructor() {
    let drag: MouseDrag | undefined;
    // Phones have no mouse, and need not load what it does.
    const mouse = fromEvent(this.strip, 'mouseenter')
      .pipe(
        take(1),
        switchMap(() => latePart(() => import('./mouse-drag'))),
      )
      .subscribe((file) => (drag = new file.MouseDrag(this.strip)));
    const content = new MutationObserver(() => {
      // The player should not see the strip move when it appears.
      if (this.aligned === undefined) this.align();
      this.alignSoon();
    });
    afterNextRender(() => {
      this.align();
      content.observe(this.strip, { attributes: true, childList: true, subtree: true });
    });
    effect(() => {
      this.selectedValue();
      this.aligned = undefined;
      this.alignSoon();
    });
    inject(DestroyRef).onDestroy(() => {
      mouse.unsubscribe();
      drag?.stop();
      content.disconnect();
      clearTimeout(this.timer);
    });
  }

  private alignSoon(): void {
    clearTimeout(this.timer);
    this.timer = setTimeout(() => this.align(), settleMs);
  }

  private align(): void {
    const left = this.targetOffset();
    // When the selected item has not moved, the strip stays where the player has dragged it.
    if (left === undefined || left === this.aligned) return;
    this.aligned = left;
    this.strip.scrollLeft = left;
  }

  private targetOffset(): number | undefined {
    const selected = String(this.selectedValue() ?? '');
    let before = 0;
    for (const item of selected ? this.strip.children : []) {
      const width = (item as HTMLElement).offsetWidth;
      if (width > 0 && item.getAttribute('targetValue') === selected) {
        return before - width * this.offsetScaleFactor();
      }
      before += width;
    }
    return undefined;
  }
}
