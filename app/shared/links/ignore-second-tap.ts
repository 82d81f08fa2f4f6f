const DOUBLE_TAP_MS = 500;
const DOUBLE_TAP_PX = 16;

/**
 * For a tap that puts another page under the finger: the second half of a double tap was not meant
 * for what stands there then.
 */
export function ignoreSecondTap({ detail, timeStamp, clientX, clientY }: MouseEvent): void {
  // A key has no place on the screen.
  if (detail === 0) return;
  const ignore = (next: MouseEvent) => {
    // Not every browser counts the taps of a finger as it counts clicks.
    const isRepeated =
      next.timeStamp - timeStamp < DOUBLE_TAP_MS &&
      Math.hypot(next.clientX - clientX, next.clientY - clientY) < DOUBLE_TAP_PX;
    if (next.detail < 2 && !isRepeated) return;
    next.preventDefault();
    next.stopPropagation();
  };
  addEventListener('click', ignore, { capture: true, once: true });
}
