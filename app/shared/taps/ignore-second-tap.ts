const DOUBLE_TAP_MS = 400;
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

/**
 * Call it for a tap after which something else stands under the finger. The second half of a
 * double tap is then ignored, because it was not meant for the new element. So is that of a
 * double click, however slow.
 */
export function ignoreSecondTap(first: MouseEvent): void {
  const ignore = (next: MouseEvent) => {
    if (next.detail < 2 && !isDoubleTap(first, next)) return;
    next.preventDefault();
    next.stopPropagation();
  };
  addEventListener('click', ignore, { capture: true, once: true });
}
