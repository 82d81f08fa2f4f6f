import { shownCovers } from './shown-covers';

/**
 * The kit hides the page from screen readers while a dialog is open, and shows it again when the last
 * one closes. When two dialogs close at the same time, each takes the other for the last one, and the
 * page would stay hidden.
 */
export function releasePageAfter(overlay: { onDidDismiss(): Promise<unknown> }): void {
  void overlay.onDidDismiss().then(() => {
    if (shownCovers().length > 0) return;
    document
      .querySelector('ion-router-outlet, #ion-view-container-root')
      ?.removeAttribute('aria-hidden');
    document.body.classList.remove('backdrop-no-scroll');
  });
}
