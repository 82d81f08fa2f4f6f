/**
 * Ignores the repeats of a key that is held down. After the first one another button may have the focus,
 * and the player did not mean that button.
 */
export function ignoreRepeat(key: Event): void {
  if ((key as KeyboardEvent).repeat) key.preventDefault();
}
