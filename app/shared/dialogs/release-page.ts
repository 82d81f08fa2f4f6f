import { shownCovers } from './shown-covers';

/**
 * The kit hides the page from screen readers while something covers it. When two covers leave at the
 * same time, each takes the other for the last one, and the page would stay hidden for good.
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
