/** The element with the dialog role stands inside the kit's element, out of reach of an id. */
const roleElement = (dialog: HTMLIonModalElement) =>
  dialog.shadowRoot?.querySelector('[role="dialog"]');

/** Names a dialog for assistive technology. */
export function nameDialog(dialog: HTMLIonModalElement, name: string): void {
  if (name) roleElement(dialog)?.setAttribute('aria-label', name);
}

/** Tells assistive technology that the page around the dialog stays in use. */
export function leavePageInUse(dialog: HTMLIonModalElement): void {
  roleElement(dialog)?.setAttribute('aria-modal', 'false');
}
