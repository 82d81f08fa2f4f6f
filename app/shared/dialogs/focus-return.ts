interface Opener {
  element: Element | null;
  dialog: Element | null;
}

const openers = new WeakMap<Element, Opener>();

/** To be asked before the dialog is created: by then another one may have gone with its focus. */
export function currentOpener(): Opener {
  const element = document.activeElement;
  return { element, dialog: element?.closest('ion-modal') ?? null };
}

/**
 * The kit gives the focus back to what had it before. When that has gone with a dialog that this one
 * replaced, the focus returns to where the first of them was opened.
 */
export function returnFocusTo(opener: Opener, dialog: HTMLIonModalElement): void {
  openers.set(dialog, opener);
  void dialog.onDidDismiss().then(() => {
    let place: Opener | undefined = opener;
    while (place?.dialog && !place.element?.isConnected) place = openers.get(place.dialog);
    if (document.activeElement === document.body) (place?.element as HTMLElement | null)?.focus();
  });
}
