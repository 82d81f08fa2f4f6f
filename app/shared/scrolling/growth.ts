import { Observable } from 'rxjs';

/** Emits when an element gets further parts, and when it or one of its first parts changes its size. */
export const growthOf = (element: Element): Observable<void> =>
  new Observable((changes) => {
    const sizes = new ResizeObserver(() => changes.next());
    // What scrolls, such as a list or a strip, keeps its own size.
    for (const part of [element, ...element.children]) sizes.observe(part);
    const parts = new MutationObserver(() => changes.next());
    parts.observe(element, { childList: true, subtree: true });
    return () => {
      sizes.disconnect();
      parts.disconnect();
    };
  });
