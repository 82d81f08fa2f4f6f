const DOUBLE_TAP_MS = 400;
const TRIPLE_TAP_MS = 500;
const FINGER_PX = 24;

/** Compares time and place, because not every browser counts taps in `detail` as it counts clicks. */
export function isDoubleTap(first: MouseEvent, next: MouseEvent): boolean {
  // A click by keyboard has no place on the screen.
  if (first.detail === 0 || next.detail === 0) return false;
  return (
    next.timeStamp - first.timeStamp < DOUBLE_TAP_MS &&
    Math.hypot(next.clientX - first.clientX, next.clientY - first.clientY) < FINGER_PX
  );
}

let pressedAt = -Infinity;
let dialogsChangedAt = -Infinity;

// A dialog that opens or closes gives the focus to another button. The second half of a double Enter could pay there,
// or close a message unread.
addEventListener(
  'keydown',
  (press) => {
    const { key, timeStamp } = press;
    if (key !== 'Enter' && key !== ' ') return;
    const isSecond = timeStamp - pressedAt < DOUBLE_TAP_MS;
    pressedAt = timeStamp;
    if (!isSecond || timeStamp - dialogsChangedAt > TRIPLE_TAP_MS) return;
    press.preventDefault();
    press.stopPropagation();
  },
  { capture: true },
);

/**
 * Call it for a tap after which something else stands under the finger, or which must not act twice. The second
 * half of a double tap is then ignored, and so is that of a double click, however slow. A quick third tap is
 * ignored too. Without the event of the first tap, only the browser's count of clicks tells: so do dialogs, for which a
 * second press of a key does not count either.
 */
export function ignoreSecondTap(first?: MouseEvent): void {
  const start = first?.timeStamp ?? performance.now();
  if (!first) dialogsChangedAt = start;
  let isNext = true;
  const ignore = (next: MouseEvent) => {
    const isSoon = next.timeStamp - start < TRIPLE_TAP_MS;
    const isRepeated = next.detail > 1 || (first && isDoubleTap(first, next));
    if (isRepeated && (isNext || isSoon)) {
      next.preventDefault();
      next.stopPropagation();
    }
    isNext = false;
    if (!isSoon) removeEventListener('click', ignore, { capture: true });
  };
  addEventListener('click', ignore, { capture: true });
}

/** For a dialog that a tap may close. What lies under it, such as an odd, must not get the second half. */
export function ignoreSecondTapAfter(overlay: { onWillDismiss(): Promise<unknown> }): void {
  void overlay.onWillDismiss().then(() => ignoreSecondTap());
}
