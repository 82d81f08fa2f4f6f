/** Two taps that are further apart are no double tap. */
const doubleTapMs = 500;

/** Call it when a tap asks for a dialog. The second half of a double tap would open the dialog once more. */
export function stopSecondTap(): void {
  const stop = (event: MouseEvent) => {
    // Browsers count the taps that follow each other.
    if (event.detail < 2) return;
    event.preventDefault();
    event.stopImmediatePropagation();
  };
  document.addEventListener('click', stop, { capture: true });
  setTimeout(() => document.removeEventListener('click', stop, { capture: true }), doubleTapMs);
}

/**
 * The first tap of a double tap may close a dialog. The second one must not reach what lies under it, such as
 * an odd.
 */
export function stopSecondTapAfter(overlay: { onWillDismiss(): Promise<unknown> }): void {
  void overlay.onWillDismiss().then(stopSecondTap);
}
