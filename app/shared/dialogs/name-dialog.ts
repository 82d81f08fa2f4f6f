/**
 * Names a dialog for assistive technology. The element with the dialog role stands inside the kit's
 * element, out of reach of an id.
 */
export function nameDialog(dialog: HTMLIonModalElement, name: string): void {
  if (name) dialog.shadowRoot?.querySelector('[role="dialog"]')?.setAttribute('aria-label', name);
}
