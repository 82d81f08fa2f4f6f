/** A finger or mouse needs no focus, and the page must not move under it. */
export function focusInView(place: HTMLElement): void {
  focusInPlace(place);
  if (place.matches(':focus-visible')) place.scrollIntoView({ block: 'nearest' });
}

/** Without a move of the page, which may stand where the player has left it. */
export function focusInPlace(place: HTMLElement): void {
  if (place.tabIndex < 0) place.tabIndex = -1;
  place.focus({ preventScroll: true });
}

/** The browser does not move a strip when a part of the button that gets the focus can already be seen. */
document.addEventListener('focusin', ({ target }) => {
  const focused = target as Element;
  if (focused.matches('.scroll-x :focus-visible'))
    focused.scrollIntoView({ block: 'nearest', inline: 'nearest' });
});
