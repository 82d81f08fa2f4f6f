const shownOverlays = ':is(ion-modal, ion-alert, ion-loading, ion-popover):not(.overlay-hidden)';

/** What keeps the player from the page, the one on top last. A card that leaves it in use does not. */
export function shownCovers(): HTMLIonModalElement[] {
  const shown = document.querySelectorAll<HTMLIonModalElement>(shownOverlays);
  return [...shown].filter(({ focusTrap }) => focusTrap !== false);
}
