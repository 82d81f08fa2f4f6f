/** A key that is held was not meant for the button that has the focus after its first stroke. */
export function ignoreRepeat(key: Event): void {
  if ((key as KeyboardEvent).repeat) key.preventDefault();
}
