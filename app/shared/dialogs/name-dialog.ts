/**
 * The element with the role "dialog" stands in the shadow root of the kit's element, where
 * `aria-labelledby` cannot point to a title outside.
 */
const roleElement = (dialog: HTMLIonModalElement) =>
  dialog.shadowRoot?.querySelector('[role="dialog"]');

/** Names a dialog for assistive technology. */
export function nameDialog(dialog: HTMLIonModalElement, name: string): void {
  if (name) roleElement(dialog)?.setAttribute('aria-label', name);
}

/** What a screen reader reads after the name when the dialog opens: a message is no control that it would come to. */
export function describeDialog(dialog: HTMLIonModalElement, text: string): void {
  roleElement(dialog)?.setAttribute('aria-description', text);
}

/** Tells screen readers that the page around the dialog can still be used. */
export function leavePageInUse(dialog: HTMLIonModalElement): void {
  roleElement(dialog)?.setAttribute('aria-modal', 'false');
}
