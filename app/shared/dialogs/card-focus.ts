/**
 * The kit takes the focus from the page when any dialog opens. Beside a card that leaves the page usable, the
 * player may be typing: his field has the focus again before the next letter.
 */
export function leaveFocusInPage(card: HTMLIonModalElement): void {
  let left: HTMLElement | undefined;
  const note = ({ target }: FocusEvent) => {
    left = target as HTMLElement;
    // The player himself has left a field when the card does not open in the same moment.
    queueMicrotask(() => (left = undefined));
  };
  const giveBack = () => {
    document.removeEventListener('focusout', note);
    left?.focus({ preventScroll: true });
  };
  document.addEventListener('focusout', note);
  card.addEventListener('ionModalWillPresent', giveBack, { once: true });
}

/**
 * The kit's dialogs lead the Tab key themselves, and the browser's own way passes by them. A card that leaves the page
 * usable is a part of that way: it comes first, not after hundreds of odds.
 */
export function reachByTab(card: HTMLIonModalElement): void {
  card.removeAttribute('tabindex');
  card.parentElement?.prepend(card);
}
