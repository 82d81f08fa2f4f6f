/** Gets the Back key of an Android phone ahead of the history. Not every browser has it. */
declare const CloseWatcher: (new () => { onclose: () => void; destroy(): void }) | undefined;

/**
 * What a tap beside it closes, Back closes too. The key of a phone does nothing else; the browser's
 * own button leaves the page as well, and the dialog would stand over another one. A question that
 * only its answer may close stays.
 */
export function closeOnWayBack(overlay: HTMLIonModalElement | HTMLIonAlertElement): void {
  if (!overlay.backdropDismiss) return;
  const close = () => void overlay.dismiss(undefined, 'backdrop');
  // The kit closes the dialog on top at Escape; a watcher that got it too could close a second one.
  const keepEscape = (event: KeyboardEvent) => event.key === 'Escape' && event.preventDefault();
  const watcher = typeof CloseWatcher === 'undefined' ? undefined : new CloseWatcher();
  if (watcher) watcher.onclose = close;
  window.addEventListener('popstate', close);
  window.addEventListener('keydown', keepEscape);
  void overlay.onDidDismiss().then(() => {
    watcher?.destroy();
    window.removeEventListener('popstate', close);
    window.removeEventListener('keydown', keepEscape);
  });
}
