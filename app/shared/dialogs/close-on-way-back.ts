import { shownCovers } from './shown-covers';

type Overlay = HTMLIonModalElement | HTMLIonAlertElement;

interface Watcher {
  onclose: () => void;
  destroy(): void;
}

/** Gets the Back key of an Android phone ahead of the history, once. Not every browser has it. */
declare const CloseWatcher: (new () => Watcher) | undefined;

/**
 * What a tap beside it closes, Back closes too. The key of a phone closes the one on top and does
 * nothing else; the browser's own button leaves the page as well, and the dialog would stand over
 * another one. A question that only its answer may close stays.
 */
export function closeOnWayBack(overlay: Overlay): void {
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
  const leave = () => close(overlay);
  // The kit closes the one on top at Escape; a watcher that got it too could close a second one.
  const keepEscape = (event: KeyboardEvent) => {
    if (event.key === 'Escape' && shownCovers().at(-1)?.backdropDismiss) event.preventDefault();
  };
  watchKey();
  window.addEventListener('popstate', leave);
  document.addEventListener('keydown', keepEscape, { capture: true });
  void overlay.onDidDismiss().then(() => {
    watcher?.destroy();
    window.removeEventListener('popstate', leave);
    document.removeEventListener('keydown', keepEscape, { capture: true });
  });
}

/** Itself where nothing covers it. */
function topOver(overlay: Overlay): Overlay {
  const covers: Overlay[] = shownCovers();
  return covers.includes(overlay) ? covers[covers.length - 1] : overlay;
}

function close(overlay: Overlay): void {
  if (overlay.backdropDismiss) void overlay.dismiss(undefined, 'backdrop');
}
