/** Page or layout → the element in it that had the keyboard's focus when it was left. */
const leftElements = new WeakMap<Element, HTMLElement>();

/** The last link or button was chosen without a pointer, as a keyboard or a screen reader does. */
let isByKeyboard = false;
document.addEventListener('click', ({ detail }) => (isByKeyboard = detail === 0), true);

let shownPath = '';
const pauseMs = 100;
/** After this time the player has begun to read elsewhere. */
const longestWaitMs = 5000;

/**
 * The focus is lost with the page that is left, and a keyboard would begin at the top of the window. Call this
 * before the change of page, and the returned function after it: the focus then goes to the heading of a new
 * page, and on the way back to the link that the player had followed. A finger or mouse needs no focus.
 */
export function carryFocus(
  leaving: Element | undefined,
  entering: Element,
): (isWayBack: boolean) => void {
  const focused = leaving === entering ? null : leaving?.querySelector<HTMLElement>(':focus');
  if (leaving && focused) leftElements.set(leaving, focused);
  const formerPath = shownPath;
  return (isWayBack) => {
    shownPath = location.pathname;
    if (!isByKeyboard || !hasNoFocus()) return;
    const link = isWayBack ? leftElements.get(entering) : undefined;
    if (link?.checkVisibility()) link.focus({ preventScroll: true });
    // The layouts of the desktop are made anew, and with them their links.
    else if (isWayBack && formerPath !== shownPath && focusLinkTo(formerPath)) return;
    else void focusHeading(entering);
  };
}

function focusLinkTo(path: string): boolean {
  const link = [...document.links].find(
    (one) => one instanceof HTMLAnchorElement && one.pathname === path && one.checkVisibility(),
  );
  link?.focus({ preventScroll: true });
  return link !== undefined;
}

/** A heading that names what the page shows may have to wait for the operator. */
async function focusHeading(page: Element): Promise<void> {
  for (let waited = 0; waited < longestWaitMs && hasNoFocus(); waited += pauseMs) {
    const heading = [...page.querySelectorAll('h1')].find((one) => one.checkVisibility());
    if (heading) {
      heading.tabIndex = -1;
      return heading.focus({ preventScroll: true });
    }
    await new Promise((resolve) => setTimeout(resolve, pauseMs));
  }
}

/** The browser notices only with the next frame that the focused element is hidden. */
function hasNoFocus(): boolean {
  const { activeElement, body } = document;
  return !activeElement || activeElement === body || !activeElement.checkVisibility();
}
