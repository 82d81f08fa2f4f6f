interface Opener {
  element: Element | null;
  dialog: Element | null;
}

const openers = new WeakMap<Element, Opener>();

/**
 * The element that has the focus now. Call it before the dialog is created: later, the dialog that it
 * replaces may already have closed and taken that element with it.
 */
export function currentOpener(): Opener {
  const element = document.activeElement;
  return { element, dialog: element?.closest('ion-modal') ?? null };
}

/**
 * The kit gives the focus back to the element that had it before the dialog opened. When that
 * element stood in a dialog that this one has replaced, the focus goes to the element that
 * opened the first of them. The registration changes the page behind it, where the same button
 * of another header gets the focus.
 */
export function returnFocusTo(opener: Opener, dialog: HTMLIonModalElement): void {
  openers.set(dialog, opener);
  void dialog.onDidDismiss().then(() => {
    let place: Opener | undefined = opener;
    while (place?.dialog && !place.element?.isConnected) place = openers.get(place.dialog);
    if (document.activeElement === document.body) findShown(place?.element)?.focus();
  });
}

function findShown(element: Element | null | undefined): HTMLElement | undefined {
  if (!element?.id || element.checkVisibility()) return element as HTMLElement | undefined;
  const twins = document.querySelectorAll<HTMLElement>(`#${CSS.escape(element.id)}`);
  return [...twins].find((twin) => twin.checkVisibility());
}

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
 * For a form whose button cannot take the focus back after a message, because it is gone or disabled. The
 * next element of the form gets it, so that a keyboard does not begin at the top of the page.
 */
export async function keepFocusIn(
  form: HTMLElement,
  message: HTMLIonAlertElement | HTMLIonModalElement,
): Promise<void> {
  await message.onDidDismiss();
  if (document.activeElement !== document.body) return;
  form.querySelector<HTMLElement>('button:enabled, input')?.focus();
}
