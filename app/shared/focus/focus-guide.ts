import type { Overlay } from '../dialogs/close-on-back-key';
import { isUncovered } from '../dialogs/shown-covers';
import { isByKeyboard } from '../events/is-by-keyboard';
import { costlyControls } from '../taps/meant-presses';
import { findHeading } from './find-heading';
import { focusInPlace, focusInView } from './focus-in-view';
import { isFocusLost } from './is-focus-lost';

/*
 * A page that is left and a dialog that closes take the focus with them, and a keyboard or a screen reader would
 * begin again at the top of the window. It goes on at the first of these places:
 *
 * 1. Where the player goes by himself: his next choice ends each search for a place, and so does a focus that he moves.
 * 2. On the page that he has gone to: at its heading, or on the way back at what he had chosen there.
 * 3. At what had opened the dialog, or the side menu.
 * 4. At the heading nearest to that: never at another control, nor at one that costs something.
 *
 * So a page takes the focus from the link that led there, and from where a dialog has just led it. A dialog leads only
 * a focus that is lost.
 */

/** An element and all that stands around it, from the inside out. */
type Line = Element[];

/** The link or button that was chosen last. It may go with its page, which must not be held. */
interface Choice {
  /** Without a pointer, as a keyboard or a screen reader does. */
  isByKeyboard: boolean;
  /** Where the player stands since then: at the link or button itself, and later where the focus was led from it. */
  place?: WeakRef<Element>;
  /** All that stood around it, from the inside out. */
  around: WeakRef<Element>[];
}

let choice: Choice = { isByKeyboard: false, around: [] };

/**
 * Selector of the link that a keyboard has followed from this page, to find it again when the desktop draws the page
 * anew. None when something else was chosen since: that may have led to the next page. The entry in the browser's
 * history keeps it, even over a reload.
 */
const followedLink = () => (history.state as { followedLink?: string } | null)?.followedLink;

document.addEventListener(
  'click',
  (click) => {
    const chosen = (click.target as Element).closest('a, button');
    if (!chosen) return;
    const around = lineFrom(chosen.parentElement);
    choice = {
      isByKeyboard: isByKeyboard(click),
      place: new WeakRef(chosen),
      around: around.map((part) => new WeakRef(part)),
    };
    const link = choice.isByKeyboard && chosen.matches('a[href]') ? selectorOf(chosen) : undefined;
    if (link !== followedLink())
      history.replaceState({ ...(history.state as object | null), followedLink: link }, '');
  },
  true,
);

/** Footer, header and text may have links to the same page, so the components around the link count too. */
function selectorOf(link: Element): string {
  let selector = `a[href="${CSS.escape(link.getAttribute('href')!)}"]`;
  for (let part = link.parentElement; part; part = part.parentElement)
    if (part.localName.includes('-')) selector = `${part.localName} ${selector}`;
  return selector;
}

const pauseMs = 100;
/** What is expected has mostly come by then: a followed link, a main heading, or the answer to a choice in a dialog. */
const patienceMs = 1000;
/** After this time the player has begun to read elsewhere. */
const longestWaitMs = 10_000;

/** Tries again until it is done, or the player has gone on by himself. */
async function search(isDone: (waited: number) => boolean): Promise<void> {
  const lastChoice = choice;
  for (let waited = 0; waited < longestWaitMs; waited += pauseMs) {
    const isMoved = !isFocusLost() && document.activeElement !== choice.place?.deref();
    if (isMoved || choice !== lastChoice || isDone(waited)) return;
    await new Promise((resolve) => setTimeout(resolve, pauseMs));
  }
}

function leadTo(place: HTMLElement | undefined): boolean {
  if (!place || !isUncovered(place)) return false;
  // The hidden heading of a long list stands above all its rows.
  if (isControl(place)) focusInView(place);
  else focusInPlace(place);
  choice.place = new WeakRef(place);
  return true;
}

/**
 * Page or layout that is kept → what had the focus when it was left. That may stand beside the page, as the account's
 * menu does, or in a page of the layout that is gone by now and must not be held.
 */
const leftElements = new WeakMap<Element, WeakRef<HTMLElement> | null>();

/** Call this before the change of page, and the returned function after it. A finger or mouse needs no focus. */
export function carryFocus(
  leaving: Element | undefined,
  entering: Element,
): (isWayBack: boolean) => void {
  const isSamePage = leaving === entering;
  const focused = document.querySelector<HTMLElement>(':focus');
  if (leaving) leftElements.set(leaving, focused && new WeakRef(focused));
  return (isWayBack) => {
    const followed = isWayBack ? followedLink() : undefined;
    if (!choice.isByKeyboard && !followed) return;
    if (isSamePage && needsNoLead(entering)) return;
    const left = isWayBack && !isSamePage ? leftElements.get(entering)?.deref() : undefined;
    void search((waited) => {
      if (left?.checkVisibility()) return leadTo(findNear(lineFrom(left)));
      const isLate = waited >= patienceMs;
      const link = followed && [...document.querySelectorAll<HTMLElement>(followed)].find(isUsable);
      // A page that is drawn anew still grows, and would push the link out of the window.
      if (link) return leadTo(link) && isLate;
      // A link in a text comes with the text.
      if (followed && !isLate) return false;
      const heading = findHeading(entering, 'h1');
      const isLed = leadTo(heading ?? (isLate ? findNearHeading(entering) : undefined));
      // The link may still come, and so may the main heading.
      return isLed && heading !== undefined && !followed;
    });
  };
}

/**
 * The address has changed, but not the page. A button that only changes what its page shows keeps the focus: the next
 * choice may follow. After such a choice in a dialog, the dialog gives the focus back. And a page that is still hidden
 * comes back with its layout, which leads to the place that had been left.
 */
const needsNoLead = (page: Element): boolean =>
  !page.checkVisibility() ||
  !isUncovered(page) ||
  (document.activeElement?.closest('button')?.checkVisibility() ?? false);

/** Dialog → what opened it. */
const openers = new WeakMap<Element, Line>();

function lineFrom(element: Element | null): Line {
  const line: Line = [];
  for (let part = element; part; part = part.parentElement) {
    line.push(part);
    // Around a dialog stands what has opened it.
    const opener = openers.get(part);
    if (opener) return [...line, ...opener];
  }
  return line;
}

/**
 * The place from which a dialog is opened now. Call it before the dialog is created: later, the dialog that it
 * replaces may already have closed. A button that has sent something is disabled and has lost the focus. It does not
 * get it back with the answer: a second Enter would send the same again.
 */
export function currentOpener(): Line {
  const { activeElement, body } = document;
  if (activeElement && activeElement !== body && isUsable(activeElement))
    return lineFrom(activeElement);
  return [...choice.around.flatMap((part) => part.deref() ?? []), body];
}

/** Call it before the dialog is shown. Otherwise the kit would give the focus back in its own way. */
export function returnFocusTo(opener: Line, overlay: Overlay | HTMLIonLoadingElement): void {
  openers.set(overlay, opener);
  // The kit gives the focus back to what has it when the dialog appears, even to a button that pays.
  const focused = document.activeElement as HTMLElement | null;
  const leavesFocus = 'focusTrap' in overlay && overlay.focusTrap === false;
  if (focused?.matches(costlyControls) && !leavesFocus) focused.blur();
  void overlay.onDidDismiss().then(() => goOnFrom(opener));
}

/** What lay over the page has closed. */
export function goOnFrom(opener: Line): void {
  void search((waited) => {
    const place = isFocusLost() ? findNear(opener) : undefined;
    // A page that knows a better place than a heading comes first.
    if (place && (waited || isControl(place))) leadTo(place);
    // What the player has done there may take this place away a moment later.
    return waited >= patienceMs;
  });
}

function findNear(opener: Line): HTMLElement | undefined {
  for (const part of opener) {
    // The heading of the desktop's ticket stands before its column.
    const title = part.previousElementSibling;
    const isPlace = isControl(part) && !part.matches(costlyControls);
    const found = isPlace ? part : title?.matches('h2') ? title : findNearHeading(part);
    if (found && isUsable(found)) return found as HTMLElement;
  }
  return undefined;
}

/** On the phone, the title of a page to read is no main heading. */
const findNearHeading = (part: Element): HTMLElement | undefined =>
  findHeading(part, 'h1') ?? findHeading(part, 'h2') ?? findHeading(part, 'h3');

const isControl = (part: Element): boolean => (part as HTMLElement).tabIndex >= 0;

const isUsable = (element: Element): boolean =>
  element.checkVisibility() && !element.matches(':disabled');
