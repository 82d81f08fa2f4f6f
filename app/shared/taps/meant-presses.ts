import { isByKeyboard } from '../events/is-by-keyboard';

/*
 * What costs something takes no press at the place of the last one before it has been in sight for half a second. Of all
 * else, only the second half of a double click does not count, when it would reach something else than the first.
 *
 * A key presses at the place of the last press until the player has moved the focus. A press beside a dialog would close
 * it unread, so it costs something wherever it comes. Beside an alert, one at the place of the last press never counts:
 * whoever presses on where he has deleted something must not delete the next thing, too.
 */

/** What spends, sells, deletes, signs or starts a game for money. What does not look like it has the mark `data-costs`. */
export const costlyControls = '.btn--main, .btn--gold, .btn--danger, .alert-button, [data-costs]';
/** What lies over the page and is there to be read. */
const covers = 'ion-modal, ion-alert, ion-popover, ion-action-sheet, ion-menu';
/** A press beside a dialog reaches these, and closes it. */
const backdrops = 'ion-modal, ion-popover, :is(ion-alert, ion-action-sheet) > ion-backdrop';
const controls = 'a, button, label, input, select, textarea, summary, [role="button"]';

/** Enough time to read a button, and to stop a finger that is about to tap it. */
export const READING_MS = 500;
const DOUBLE_CLICK_MS = 300;
/** What changes this soon after a press is its effect. */
const EFFECT_MS = 100;
/** How far a hasty finger may land beside its first tap. The next button is further away. */
const FINGER_PX = 32;
/** A mouse hits what it points at. */
const MOUSE_PX = 16;

/** The last press that this file has let through. */
interface Press {
  at: number;
  /** Later than `at` on a slow phone. */
  heardAt: number;
  control: WeakRef<Element>;
  /** None before the first press by finger or mouse. */
  place?: { x: number; y: number };
}

let last: Press | undefined;
let isBeingAnswered = false;
/** For each press that `answerPress` is answering: whether the player still waits for that. */
const answers = new WeakMap<Element, () => boolean>();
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
  const now = Number(sight.timeline?.currentTime);
  const shownMs = now - Number(sight.startTime ?? now);
  return Math.max(coverChangedAt, performance.now() - shownMs);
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

/** Some buttons are busy for other reasons, such as a payment that is on its way. */
const isBusy = (control: Element): boolean =>
  control.ariaBusy === 'true' && (answers.get(control)?.() ?? true);

function isMeant(click: MouseEvent, control: Element): boolean {
  if (isBusy(control)) return false;
  if (!last || !isAtLastPlace(click)) return true;
  const isOther = control !== last.control.deref();
  if (isOther && click.timeStamp - last.at < DOUBLE_CLICK_MS) return false;
  if (!control.matches(costlyControls)) return true;
  const since = inSightSince(control);
  // What was there at the last press is known.
  return since < last.at || click.timeStamp - since >= READING_MS;
}

function remember(click: MouseEvent, control: Element): void {
  // In Safari, the click that a label passes on to its field has no place.
  const place = isByKeyboard(click) ? last?.place : { x: click.x, y: click.y };
  const heardAt = performance.now();
  last = { at: click.timeStamp, heardAt, control: new WeakRef(control), place };
  isBeingAnswered = true;
  setTimeout(() => (isBeingAnswered = false));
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
    if (target.matches(backdrops)) {
      const isRead = click.timeStamp - inSightSince(target) >= READING_MS;
      const isMeantToClose = isRead && !(target.matches('ion-alert > *') && isAtLastPlace(click));
      return isMeantToClose ? remember(click, target) : stopPress(click);
    }
    const control = controlOf(target);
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
    ({ target }) => {
      if ((target as Element).matches(covers)) coverChangedAt = performance.now();
    },
    { capture: true },
  );
}

/** Whether what happens now is the effect of a press. Everything else comes by itself. */
export const hasJustPressed = (): boolean =>
  last !== undefined && performance.now() - last.heardAt < EFFECT_MS;

/** True until the next task of the browser, so no longer once the handler of a press has waited for a request or for code. */
export const isPressing = (): boolean => isBeingAnswered;

/**
 * For a press whose answer, such as a dialog, needs time to load: until then, the same press would only ask again. It may
 * do so once `isAwaited` is false, because the answer does not come any more then.
 */
export async function answerPress<T>(give: () => Promise<T>, isAwaited = () => true): Promise<T> {
  const control = hasJustPressed() ? last?.control.deref() : undefined;
  // Whatever gives this answer may itself wait for a part of it.
  if (!control || isBusy(control)) return give();
  control.ariaBusy = 'true';
  answers.set(control, isAwaited);
  try {
    return await give();
  } finally {
    if (answers.get(control) === isAwaited) {
      control.ariaBusy = null;
      answers.delete(control);
    }
  }
}
