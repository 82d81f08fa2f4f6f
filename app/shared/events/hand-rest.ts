import { debounceTime, fromEvent, merge, Observable, startWith, take } from 'rxjs';

const signsOfHand = ['pointerdown', 'pointermove', 'wheel', 'scroll', 'keydown'];
const REST_MS = 1000;
/** So long a finger may have been on its way to what stood there before. */
const REACTION_MS = 500;

/** Tells once that nobody is pointing, scrolling or typing: the time to change what stands on the screen. */
export function whenHandRests(): Observable<unknown> {
  const signs = signsOfHand.map((sign) =>
    fromEvent(document, sign, { capture: true, passive: true }),
  );
  return merge(...signs).pipe(startWith(undefined), debounceTime(REST_MS), take(1));
}

/**
 * Called right before rows change by themselves: for a moment, a tap counts only on those that have
 * stayed in their place. `rows` is a selector.
 */
export function ignoreTapsOnMoved(rows: string): void {
  const topOf = (row: Element) => row.getBoundingClientRect().top;
  const tops = new Map([...document.querySelectorAll(rows)].map((row) => [row, topOf(row)]));
  const judge = (tap: MouseEvent) => {
    const row = (tap.target as Element).closest(rows);
    // A key means the row that has the focus, wherever it stands.
    if (!row || tap.detail === 0 || tops.get(row) === topOf(row)) return;
    tap.preventDefault();
    tap.stopPropagation();
  };
  addEventListener('click', judge, { capture: true });
  setTimeout(() => removeEventListener('click', judge, { capture: true }), REACTION_MS);
}
