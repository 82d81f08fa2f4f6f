import { debounceTime, fromEvent, merge, Observable, startWith, take } from 'rxjs';

const signsOfHand = ['pointerdown', 'pointermove', 'wheel', 'scroll', 'keydown'];
const REST_MS = 1000;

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
