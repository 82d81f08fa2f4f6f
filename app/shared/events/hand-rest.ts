import { debounceTime, fromEvent, merge, Observable, startWith, take } from 'rxjs';
import { isByKeyboard } from './is-by-keyboard';

const signsOfHand = ['pointerdown', 'pointermove', 'wheel', 'scroll', 'keydown'];
const REST_MS = 1000;
/** A tap that comes this soon after a change may still have been meant for what stood there before. */
const REACTION_MS = 500;

/**
 * Emits once, when the player has stopped pointing, scrolling and typing for a moment. Then rows can
 * change without disturbing him.
 */
export function whenHandRests(): Observable<unknown> {
  const signs = signsOfHand.map((sign) =>
    fromEvent(document, sign, { capture: true, passive: true }),
  );
  return merge(...signs).pipe(startWith(undefined), debounceTime(REST_MS), take(1));
}

/**
 * Call it right before rows change by themselves. For a moment, taps then count only on rows that have
 * not moved. `rows` is their selector. The rows of a page that the player opens meanwhile are all new to
 * him, and take his taps.
 */
export function ignoreTapsOnMoved(rows: string): void {
  const topOf = (row: Element) => row.getBoundingClientRect().top;
  const { href } = location;
  const shown = [...document.querySelectorAll(rows)].filter((row) => !row.closest('[hidden]'));
  // The list stands behind a search, whose first results may come at the same moment and take taps.
  if (shown.length === 0) return;
  const tops = new Map(shown.map((row) => [row, topOf(row)]));
  const judge = (tap: MouseEvent) => {
    const row = (tap.target as Element).closest(rows);
    // A key press goes to the row that has the focus, even when that row has moved.
    if (!row || isByKeyboard(tap) || tops.get(row) === topOf(row) || location.href !== href) return;
    tap.preventDefault();
    tap.stopPropagation();
  };
  addEventListener('click', judge, { capture: true });
  setTimeout(() => removeEventListener('click', judge, { capture: true }), REACTION_MS);
}
