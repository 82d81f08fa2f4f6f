// Declares the elements of the kit.
import type {} from '@ionic/core';

const shownOverlays =
  ':is(ion-modal, ion-alert, ion-loading, ion-popover, ion-action-sheet):not(.overlay-hidden)';

/**
 * All open dialogs, alerts and the like that make the page unusable; the one on top comes last. Cards
 * that leave the page usable do not count.
 */
export function shownCovers(): HTMLIonModalElement[] {
  const shown = document.querySelectorAll<HTMLIonModalElement>(shownOverlays);
  return [...shown].filter(({ focusTrap }) => focusTrap !== false);
}

/**
 * Whether this place can have the focus. An open dialog takes the focus back from everything behind it, and so does
 * the side menu until it has slid away.
 */
export function isUncovered(place: Element): boolean {
  const cover = shownCovers().at(-1) ?? document.querySelector('ion-menu.show-menu');
  return !cover || cover.contains(place);
}
