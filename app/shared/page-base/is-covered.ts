import { DestroyRef, ElementRef, inject, Signal, signal } from '@angular/core';

/**
 * Whether another page covers the page of this component. The elements of a covered page stay, and Angular
 * does not redraw them. So trackers and videos need this signal to know when to end.
 */
export function isCovered(): Signal<boolean> {
  const covered = signal(false);
  const observer = new ResizeObserver((changes) =>
    covered.set(changes.at(-1)?.contentRect.width === 0),
  );
  observer.observe(inject<ElementRef<HTMLElement>>(ElementRef).nativeElement);
  inject(DestroyRef).onDestroy(() => observer.disconnect());
  return covered.asReadonly();
}
