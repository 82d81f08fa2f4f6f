import { isFocusReturned } from '../../shared/dialogs/focus-return';
import { isUncovered } from '../../shared/dialogs/shown-covers';
import { findHeading } from '../../shared/find-heading';
import { isFocusLost } from '../../shared/is-focus-lost';

/**
 * Page or layout → the element that had the keyboard's focus when it was left. It may stand beside the page,
 * as the menu of the account does.
 */
const leftElements = new WeakMap<Element, HTMLElement>();

/** The last link or button was chosen without a pointer, as a keyboard or a screen reader does. */
let isByKeyboard = false;
/**
 * The link or button that was chosen, or the heading that got the focus after it. It may stand in a part of
 * the window that stays, and gives the focus away all the same. Or it goes with its page, which must not be held.
 */
let formerPlace: WeakRef<Element> | undefined;
document.addEventListener(
  'click',
  ({ detail, target }) => {
    isByKeyboard = detail === 0;
    const place = (target as Element).closest('a, button');
    formerPlace = place ? new WeakRef(place) : undefined;
  },
  true,
);

/** The browser does not move a strip when a part of the button that gets the focus can already be seen. */
document.addEventListener('focusin', ({ target }) => {
  const focused = target as Element;
  if (focused.matches('.scroll-x :focus-visible'))
    focused.scrollIntoView({ block: 'nearest', inline: 'nearest' });
});

let shownPath = '';
const pauseMs = 100;
/** What is expected is mostly there by then: the link that the player had followed, or a main heading. */
const patienceMs = 1000;
/** After this time the player has begun to read elsewhere. */
const longestWaitMs = 5000;

/**
 * The focus is lost with the page that is left, and a keyboard would begin at the top of the window. Call this
 * before the change of page, and the returned function after it: the focus then goes to the heading of a new
 * page, and on the way back to the link that the player had followed, which comes into view. A finger or mouse
 * needs no focus, and a button that only changes what its page shows keeps it: the next choice may follow.
 */
export function carryFocus(
  leaving: Element | undefined,
  entering: Element,
): (isWayBack: boolean) => void {
  const focused = leaving === entering ? null : document.querySelector<HTMLElement>(':focus');
  if (leaving && focused) leftElements.set(leaving, focused);
  else if (leaving) leftElements.delete(leaving);
  if (leaving === entering && formerPlace?.deref()?.matches('button')) formerPlace = undefined;
  const formerPath = shownPath;
  return (isWayBack) => {
    shownPath = location.pathname;
    if (!isByKeyboard || !isFocusFree()) return;
    // A choice in a dialog that only changes what the page shows: the dialog gives the focus back.
    if (leaving === entering && (isFocusReturned() || !isUncovered(entering))) return;
    const link = isWayBack ? leftElements.get(entering) : undefined;
    if (link?.checkVisibility()) link.focus();
    // The layouts of the desktop are made anew, and with them their links.
    else void focusPlace(entering, isWayBack && formerPath !== shownPath ? formerPath : undefined);
  };
}

/** Both the link to the page that was left and the heading may have to wait for the operator. */
async function focusPlace(page: Element, leftPath: string | undefined): Promise<void> {
  for (let waited = 0; waited < longestWaitMs && isFocusFree(); waited += pauseMs) {
    const link = leftPath && findLink(leftPath);
    if (link) return link.focus();
    const isLate = waited >= patienceMs;
    const mainHeading = leftPath && !isLate ? undefined : findHeading(page, 'h1');
    // On the phone, the title of a page to read is no main heading.
    const heading = mainHeading ?? (isLate ? findHeading(page, 'h2') : undefined);
    if (heading && isUncovered(heading)) {
      heading.tabIndex = -1;
      formerPlace = new WeakRef(heading);
      return heading.focus({ preventScroll: true });
    }
    await new Promise((resolve) => setTimeout(resolve, pauseMs));
  }
}

const findLink = (path: string): HTMLElement | undefined =>
  [...document.links].find(
    (one): one is HTMLAnchorElement =>
      one instanceof HTMLAnchorElement && one.pathname === path && one.checkVisibility(),
  );

/** A dialog whose link leads to the new page has given the focus back to what had opened it. */
const isFocusFree = (): boolean =>
  isFocusLost() || isFocusReturned() || document.activeElement === formerPlace?.deref();
