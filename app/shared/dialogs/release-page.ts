const shownOverlays = ':is(ion-modal, ion-alert, ion-loading, ion-popover):not(.overlay-hidden)';

/**
 * The kit hides the page from screen readers while something covers it. When two covers leave at the
 * same time, each takes the other for the last one, and the page would stay hidden for good.
 */
export function releasePageAfter(overlay: { onDidDismiss(): Promise<unknown> }): void {
  void overlay.onDidDismiss().then(() => {
    const shown = document.querySelectorAll<HTMLIonModalElement>(shownOverlays);
    if ([...shown].some(({ focusTrap }) => focusTrap !== false)) return;
    document
      .querySelector('ion-router-outlet, #ion-view-container-root')
      ?.removeAttribute('aria-hidden');
    document.body.classList.remove('backdrop-no-scroll');
  });
}
