import { DestroyRef, ElementRef, inject, Signal, signal } from '@angular/core';

/**
 * Whether another page covers the page of this component. The elements of a covered page stay, and Angular
 * does not redraw them. So trackers and videos need this signal to know when to end.
 */
export function isCovered(): Signal<boolean> {
  const covered = signal(false);
  followWidth((width) => covered.set(width === 0));
  return covered.asReadonly();
}

/** For what a player must learn each time he sees the page of this component, also on the way back to it. */
export function onEachVisit(begin: () => void): void {
  let isShown = false;
  followWidth((width) => {
    const wasShown = isShown;
    isShown = width > 0;
    if (isShown && !wasShown) begin();
  });
}

function followWidth(report: (width: number) => void): void {
  const observer = new ResizeObserver((changes) => report(changes.at(-1)!.contentRect.width));
  observer.observe(inject<ElementRef<HTMLElement>>(ElementRef).nativeElement);
  inject(DestroyRef).onDestroy(() => observer.disconnect());
}
