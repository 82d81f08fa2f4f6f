import { close } from './close-on-back-key';
import { shownCovers } from './shown-covers';

/** Enough for a slow reader. */
const readingMsPerLetter = 60;

const unread = new WeakSet<HTMLElement>();

/**
 * Call it for a message that is told only once, such as the result of a bet. `closeWithPage` leaves it open
 * until the player has had time to read it.
 */
export function keepUntilRead(dialog: HTMLElement, message: string): void {
  unread.add(dialog);
  setTimeout(() => unread.delete(dialog), message.length * readingMsPerLetter);
}

/** Closes the dialogs of the page that the player leaves, except for questions and unread messages. */
export function closeWithPage(): void {
  for (const dialog of shownCovers()) if (!unread.has(dialog)) close(dialog);
}
