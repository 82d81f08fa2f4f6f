/**
 * Whether no element has the keyboard's focus, because the one that had it is gone or hidden. The browser itself
 * notices only with the next frame that it is hidden.
 */
export function isFocusLost(): boolean {
  const { activeElement, body } = document;
  return !activeElement || activeElement === body || !activeElement.checkVisibility();
}
