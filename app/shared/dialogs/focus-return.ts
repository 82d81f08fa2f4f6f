import { findHeading } from '../find-heading';
import { focusInView } from '../focus-in-view';
import { isFocusLost } from '../is-focus-lost';
import type { Overlay } from './close-on-back-key';
import { isUncovered } from './shown-covers';

/** Dialog → what opened it and all that stands around that, from the inside out. */
const openers = new WeakMap<Element, Element[]>();

/** What stands around the link or button that was chosen last. It may go with its page, which must not be held. */
let chosenPlace: WeakRef<Element>[] = [];
document.addEventListener(
  'click',
  ({ target }) => {
    const chosen = (target as Element).closest('a, button');
    if (chosen) chosenPlace = placeOf(chosen.parentElement).map((part) => new WeakRef(part));
  },
  true,
);

/** Where the focus went when the last dialog had closed. */
let returnPlace: WeakRef<Element> | undefined;

/** What the player has done in a dialog may change the page a moment after it has closed. */
const patienceMs = 1000;
const pauseMs = 100;

function placeOf(element: Element | null): Element[] {
  const place: Element[] = [];
  for (let part = element; part; part = part.parentElement) {
    place.push(part);
    // Around a dialog stands what has opened it.
    const opener = openers.get(part);
    if (opener) return [...place, ...opener];
  }
  return place;
}

/**
 * The place from which a dialog is opened now. Call it before the dialog is created: later, the dialog that it
 * replaces may already have closed. A button that has sent something is disabled and has lost the focus. It does not
 * get it back with the answer: a second Enter would send the same again.
 */
export function currentOpener(): Element[] {
  const { activeElement, body } = document;
  if (activeElement && activeElement !== body && isUsable(activeElement))
    return placeOf(activeElement);
  return [...chosenPlace.map((part) => part.deref()).filter((part) => part !== undefined), body];
}

/**
 * A keyboard or a screen reader goes on where the player was before the dialog. When that control is gone or
 * disabled, he goes on at the nearest heading: never at another control, where the next Enter could move money.
 */
export function returnFocusTo(opener: Element[], overlay: Overlay): void {
  openers.set(overlay, opener);
  void overlay.onDidDismiss().then(() => settleFocus(opener));
}

async function settleFocus(opener: Element[]): Promise<void> {
  let place: HTMLElement | undefined;
  const lastChosen = chosenPlace;
  for (let waited = 0; waited < patienceMs; waited += pauseMs) {
    // The player has gone on, and what he has chosen leads the focus now.
    if (chosenPlace !== lastChosen) return;
    if (!place || !isUsable(place)) {
      if (!isFocusLost()) return;
      place = findPlace(opener);
      // A page that knows a better place than a heading comes first.
      if (place && (waited || isControl(place)) && isUncovered(place)) {
        focusInView(place);
        returnPlace = new WeakRef(place);
      } else place = undefined;
    }
    await new Promise((resolve) => setTimeout(resolve, pauseMs));
  }
}

/** The player has not gone on from where the last dialog has left him. */
export const isFocusReturned = (): boolean => document.activeElement === returnPlace?.deref();

function findPlace(opener: Element[]): HTMLElement | undefined {
  for (const part of opener) {
    const found = isControl(part) ? findTwin(part) : findNearHeading(part);
    if (found) return found;
  }
  return undefined;
}

/** The registration changes the page behind it, where another header has the same button. */
function findTwin(control: Element): HTMLElement | undefined {
  const twins = control.id ? document.querySelectorAll(`#${CSS.escape(control.id)}`) : [];
  return [control, ...twins].find(isUsable) as HTMLElement | undefined;
}

function findNearHeading(part: Element): HTMLElement | undefined {
  if (!part.checkVisibility()) return undefined;
  return findHeading(part, 'h1') ?? findHeading(part, 'h2') ?? findHeading(part, 'h3');
}

const isControl = (part: Element): boolean => (part as HTMLElement).tabIndex >= 0;

const isUsable = (element: Element): boolean =>
  element.checkVisibility() && !element.matches(':disabled');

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
