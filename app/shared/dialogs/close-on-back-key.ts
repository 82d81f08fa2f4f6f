import { shownCovers } from './shown-covers';

export type Overlay =
  HTMLIonModalElement | HTMLIonAlertElement | HTMLIonActionSheetElement | HTMLIonPopoverElement;

interface Watcher {
  onclose: () => void;
  destroy(): void;
}

/**
 * Catches the Back key of an Android phone, once, before the page's history changes.
 * Not every browser has it.
 */
declare const CloseWatcher: (new () => Watcher) | undefined;

/**
 * The Back key of a phone closes the dialog on top, as a tap beside it does. A dialog that such a tap does not
 * close stays open.
 */
export function closeOnBackKey(overlay: Overlay): void {
  if (!overlay.backdropDismiss) return;
  let watcher: Watcher | undefined;
  const watchKey = () => {
    if (typeof CloseWatcher === 'undefined') return;
    watcher = new CloseWatcher();
    watcher.onclose = () => {
      const top = topOver(overlay);
      close(top);
      if (top !== overlay) watchKey();
    };
  };
  // The kit closes the dialog on top when Escape is pressed. A `CloseWatcher` would react to the same key
  // and close a second one.
  const keepEscape = (event: KeyboardEvent) => {
    if (event.key === 'Escape' && shownCovers().at(-1)?.backdropDismiss) event.preventDefault();
  };
  watchKey();
  document.addEventListener('keydown', keepEscape, { capture: true });
  void overlay.onDidDismiss().then(() => {
    watcher?.destroy();
    document.removeEventListener('keydown', keepEscape, { capture: true });
  });
}

/** The dialog that covers this one, or this one itself when nothing covers it. */
function topOver(overlay: Overlay): Overlay {
  const covers: Overlay[] = shownCovers();
  return covers.includes(overlay) ? covers[covers.length - 1] : overlay;
}

/** As a tap beside it does. A dialog that such a tap does not close stays open. */
export function close(overlay: Overlay): void {
  if (overlay.backdropDismiss) void overlay.dismiss(undefined, 'backdrop');
}
