import { isByKeyboard } from '../events/is-by-keyboard';
import { beginAnswer, isBusy } from './press-answers';

/*
 * What costs something takes no press at the place of the last one before it has been in sight for half a second. Of all
 * else, only the second half of a double click does not count, when it would reach something else than the first.
 *
 * A key presses at the place of the last press until the player has moved the focus. A press beside a dialog would close
 * it unread, so it costs something. Beside an alert, one at the place of the last press never counts: whoever presses on
 * where he has deleted something must not delete the next thing, too.
 */

/** What spends, sells, deletes, signs or starts a game for money. What does not look like it has the mark `data-costs`. */
export const costlyControls = '.btn--main, .btn--gold, .btn--danger, .alert-button, [data-costs]';
/** What lies over the page and is there to be read. */
const covers = 'ion-modal, ion-alert, ion-popover, ion-action-sheet, ion-menu';
/** A press beside a dialog reaches these, and closes it. */
const backdrops = 'ion-modal, ion-popover, :is(ion-alert, ion-action-sheet) > ion-backdrop';
/** For the player, a message about his slip is an alert too, such as the result of a bet. */
const besideAlert = 'ion-alert > ion-backdrop, ion-modal.slip-message';
/** What has just come by itself takes no press yet: see `letRead`. */
const unread = ':is(ion-modal, ion-alert)[aria-disabled="true"]';
const controls = 'a, button, label, input, select, textarea, summary, [role="button"]';

/** Enough time to read a button, and to stop a finger that is about to tap it. */
export const READING_MS = 500;
/** For a changed odd: in a running match it may change again within a second, and the player must be able to press in between. */
export const ODD_READING_MS = 300;
const DOUBLE_CLICK_MS = 300;
/** How far a hasty finger may land beside its first tap. The next button is further away. */
const FINGER_PX = 32;
/** A mouse hits what it points at. */
const MOUSE_PX = 16;

/** The last press that this file has let through. */
interface Press {
  at: number;
  control: WeakRef<Element>;
  /** None before the first press by finger or mouse. */
  place?: { x: number; y: number };
}

let last: Press | undefined;
/** When the page has last been covered or uncovered. */
let coverChangedAt = -Infinity;

// An animation that changes nothing. It begins when the element comes into sight, also with its page or dialog, and by
// `both` the browser remembers that when it has ended.
const sight = new CSSStyleSheet();
sight.insertRule('@keyframes in-sight {}');
sight.insertRule(
  `:is(${costlyControls}, ${backdrops}) { animation: in-sight ${READING_MS}ms both !important }`,
);
document.adoptedStyleSheets.push(sight);

/** Since when it can be seen and read. */
function inSightSince(part: Element): number {
  const sights = part.getAnimations() as CSSAnimation[];
  const sight = sights.find(({ animationName }) => animationName === 'in-sight');
  if (!sight) return coverChangedAt;
  // Without a start, it has not been drawn yet.
  return Math.max(coverChangedAt, Number(sight.startTime ?? Infinity));
}

function controlOf(part: Element): Element | null {
  const control = part.closest(controls);
  // A press on a label also reaches its field.
  return (control as HTMLLabelElement | null)?.control ?? control;
}

function isAtLastPlace(click: MouseEvent): boolean {
  if (isByKeyboard(click)) return true;
  const reach = (click as PointerEvent).pointerType === 'mouse' ? MOUSE_PX : FINGER_PX;
  const { x, y } = last?.place ?? { x: Infinity, y: Infinity };
  return Math.hypot(click.x - x, click.y - y) <= reach;
}

function isMeant(click: MouseEvent, control: Element): boolean {
  if (isBusy(control) || control.closest(unread)) return false;
  if (!last || !isAtLastPlace(click)) return true;
  if (control.matches(besideAlert)) return false;
  const isOther = control !== last.control.deref();
  if (isOther && click.timeStamp - last.at < DOUBLE_CLICK_MS) return false;
  if (!control.matches(`${costlyControls}, ${backdrops}`)) return true;
  const since = inSightSince(control);
  // What was there at the last press is known.
  return since < last.at || click.timeStamp - since >= READING_MS;
}

function remember(click: MouseEvent, control: Element): void {
  // In Safari, the click that a label passes on to its field has no place.
  const place = isByKeyboard(click) ? last?.place : { x: click.x, y: click.y };
  last = { at: click.timeStamp, control: new WeakRef(control), place };
  beginAnswer(control);
}

export function stopPress(event: Event): void {
  event.preventDefault();
  event.stopImmediatePropagation();
}

addEventListener(
  'click',
  (click) => {
    // Code that presses a button for the player.
    if (!click.isTrusted) return;
    const target = click.target as Element;
    const control = target.matches(backdrops) ? target : controlOf(target);
    if (!control) return;
    if (isMeant(click, control)) remember(click, control);
    else stopPress(click);
  },
  { capture: true },
);

addEventListener(
  'keydown',
  (press) => {
    const { key, repeat, target } = press;
    if (key === 'Enter' || key === ' ') {
      // A key that is held down would go on to whatever gets the focus.
      if (repeat && (target as Element).matches('a, button')) stopPress(press);
    } else if (key !== 'Escape') last = undefined;
  },
  { capture: true },
);

// Also when a browser has filled in the fields. A box tells it too, but may stand where a costly button comes.
addEventListener(
  'input',
  ({ target }) => {
    if (!(target as Element).matches('[type=checkbox], [type=radio]')) last = undefined;
  },
  { capture: true },
);

for (const change of ['didPresent', 'didDismiss', 'ionDidClose']) {
  document.addEventListener(
    change,
    ({ target, timeStamp }) => {
      if ((target as Element).matches(covers)) coverChangedAt = timeStamp;
    },
    { capture: true },
  );
}
