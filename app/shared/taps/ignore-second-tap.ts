const DOUBLE_TAP_MS = 400;
const FINGER_PX = 24;

/** By time and place: not every browser counts the taps of a finger as it counts clicks. */
export function isDoubleTap(first: MouseEvent, next: MouseEvent): boolean {
  // A key has no place on the screen.
  if (first.detail === 0 || next.detail === 0) return false;
  return (
    next.timeStamp - first.timeStamp < DOUBLE_TAP_MS &&
    Math.hypot(next.clientX - first.clientX, next.clientY - first.clientY) < FINGER_PX
  );
}

/**
 * For a tap that puts something else under the finger: the second half of a double tap, or of a
 * double click however slow, was not meant for what stands there then.
 */
export function ignoreSecondTap(first: MouseEvent): void {
  const ignore = (next: MouseEvent) => {
    if (next.detail < 2 && !isDoubleTap(first, next)) return;
    next.preventDefault();
    next.stopPropagation();
  };
  addEventListener('click', ignore, { capture: true, once: true });
}
