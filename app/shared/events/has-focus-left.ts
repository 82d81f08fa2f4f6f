import { isUncovered } from '../dialogs/shown-covers';

/**
 * For `focusout`: the keyboard has gone on behind this part of the page. A list that is still open would lie over
 * what has the focus now, and the Escape key no longer reaches it. A dialog on top gives the focus back.
 */
export function hasFocusLeft({ currentTarget, relatedTarget }: FocusEvent): boolean {
  const part = currentTarget as Element;
  return relatedTarget !== null && !part.contains(relatedTarget as Node) && isUncovered(part);
}
