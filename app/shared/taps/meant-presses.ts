import { isUncovered, shownCovers } from '../dialogs/shown-covers';

/*
 * Whoever presses again where he has just pressed, because nothing seems to happen, means what was there. What has come
 * to that place since takes his press only when it has been in sight for half a second: drawn, uncovered and at rest. The
 * same holds for a key while the player has not moved the focus himself. A press elsewhere counts at once, and so does
 * one on the same control, unless that has come, moved or changed its meaning by itself (`tqReadFirst`, `tqMovesByItself`).
 *
 * Dialogs, pages and rows need not tell when they come: after each press, the place is watched.
 */

/** Enough time to read a button, and to stop a finger that is about to tap it. */
const READING_MS = 500;
/** Whoever has only followed a link taps his way through lists, and is quick. */
const DOUBLE_TAP_MS = 400;
/** How far a hasty finger may land beside its first tap. */
const FINGER_PX = 48;
/** A mouse hits what it points at, and rests between two clicks. */
const MOUSE_PX = 16;
const LOOK_MS = 50;
/** After this time, no answer comes any more. */
const PATIENCE_MS = 30_000;
/** What changes this soon after a press is its effect. */
const EFFECT_MS = 100;
/** What moves by less between two looks is at rest. */
const REST_PX = 2;

const controls = 'a, button, label, input, select, textarea, summary, [role="button"]';
const controlOf = (part: Element): Element => part.closest(controls) ?? part;

/** What a press would reach, and since when. */
class Sight {
  shown: Element | null;
  private place: Place;
  /** Since when it has been there. */
  since = -Infinity;
  /** What the press has reached. */
  private readonly pressed: WeakRef<Element> | undefined;

  constructor(
    private readonly find: () => Element | null,
    pressed = find(),
    /** A finger can only hit what has come to rest. A key reaches it also while it moves. */
    private readonly mustRest = false,
  ) {
    this.shown = pressed;
    this.pressed = pressed ? new WeakRef(pressed) : undefined;
    this.place = placeOf(pressed);
  }

  look(): void {
    const shown = this.find();
    const place = placeOf(shown);
    const hasMoved = this.mustRest && distance(place, this.place) > REST_PX;
    if (shown !== this.shown || hasMoved) this.renew();
    [this.shown, this.place] = [shown, place];
  }

  renew(): void {
    this.since = performance.now();
  }

  /** Since when there has been something else than what the press has reached. */
  newSince(): number {
    return this.shown === (this.pressed?.deref() ?? null) ? -Infinity : this.since;
  }
}

interface Place {
  x: number;
  y: number;
}

const placeOf = (part: Element | null): Place => part?.getBoundingClientRect() ?? { x: 0, y: 0 };
const distance = (a: Place, b: Place): number => Math.hypot(a.x - b.x, a.y - b.y);

/**
 * A frame, such as that of a game, takes its presses without this page. While it is new, this lies over the place of the
 * last press.
 */
const frameCover = document.createElement('div');
frameCover.style.cssText = `position: fixed; inset: 0 auto auto 0; z-index: 99999; width: ${2 * FINGER_PX}px; height: ${2 * FINGER_PX}px`;

const topCover = (): Element | null => shownCovers().at(-1) ?? null;
/** A dialog may come while the finger is down. */
let coverAtDown: Element | null = null;

/** A press that has counted. The next one is measured by it. */
class Press {
  readonly control: WeakRef<Element>;
  readonly countedAt = performance.now();
  /** When its answer came, such as a dialog. Until that can be seen, the same press would ask again. */
  answeredAt = -Infinity;
  private readonly isOnLink: boolean;
  private readonly tap?: Place;
  private readonly address = location.href;
  private readonly finger?: Sight;
  private readonly focus = new Sight(() => document.activeElement);
  readonly cover = new Sight(topCover, coverAtDown);
  /** When its link has led to another page. */
  private ledAt = Infinity;
  /** When a frame has loaded at the place of the finger. Something else may still lie over it. */
  private frameLoadedAt = -Infinity;
  private rolled = 0;

  constructor(
    readonly at: number,
    target: Element,
    tap?: MouseEvent,
  ) {
    const control = controlOf(target);
    this.control = new WeakRef(control);
    this.isOnLink = control.matches('a');
    if (!tap) return;
    const { x, y } = tap;
    this.tap = { x, y };
    const find = () => {
      const part = document.elementsFromPoint(x, y).find((one) => one !== frameCover);
      return part ? controlOf(part) : null;
    };
    this.finger = new Sight(find, find(), true);
    frameCover.style.translate = `calc(${x}px - 50%) calc(${y}px - 50%)`;
  }

  look(): void {
    this.finger?.look();
    this.focus.look();
    this.cover.look();
    if (location.href !== this.address) this.ledAt = Math.min(this.ledAt, performance.now());
    const isFrame = this.finger?.shown instanceof HTMLIFrameElement;
    const frameSince = Math.max(this.frameLoadedAt, isFrame ? this.finger.newSince() : -Infinity);
    if (performance.now() - frameSince < READING_MS) document.body.append(frameCover);
    else frameCover.remove();
  }

  /** What a frame shows comes later than the frame. */
  lookInto(frame: HTMLIFrameElement): void {
    if (!this.tap || !document.elementsFromPoint(this.tap.x, this.tap.y).includes(frame)) return;
    this.frameLoadedAt = performance.now();
    this.look();
  }

  /** Whether the wheel has moved the page further than a hand that only rests on it. */
  roll({ deltaX, deltaY }: WheelEvent): boolean {
    this.rolled += Math.hypot(deltaX, deltaY);
    return this.rolled > FINGER_PX;
  }

  isMeantByTap(next: MouseEvent, pressedAt: number): boolean {
    const isElsewhere = !this.tap || distance(next, this.tap) > (isByMouse ? MOUSE_PX : FINGER_PX);
    return isElsewhere || this.isMeant([this.finger!, this.cover], pressedAt);
  }

  isMeantByKey(pressedAt: number): boolean {
    return this.isMeant([this.focus], pressedAt);
  }

  /** A screen reader presses without a place. */
  isMeantByReader(pressedAt: number): boolean {
    return this.isMeant([this.cover], pressedAt);
  }

  private isMeant(sights: Sight[], pressedAt: number): boolean {
    this.look();
    const newSince = Math.max(...sights.map((sight) => sight.newSince()));
    const hasOnlyLed = this.isOnLink && this.ledAt < Infinity && !topCover();
    if (!hasOnlyLed) return pressedAt - newSince >= READING_MS;
    return pressedAt - (newSince > -Infinity ? this.ledAt : this.at) >= DOUBLE_TAP_MS;
  }
}

let last: Press | undefined;
let watch: ReturnType<typeof setInterval> | undefined;
/** When the finger or key went down. */
let downAt = 0;
/** A screen reader clicks without a pointer. */
let isByPointer = false;
let isByMouse = false;
/** Whether the present press counts. One press can bring several events, such as that of a label and its field. */
let counts: boolean | undefined;

function follow(press: Press): void {
  last = press;
  clearInterval(watch);
  watch = setInterval(() => {
    if (performance.now() - press.at > PATIENCE_MS) forget();
    else press.look();
  }, LOOK_MS);
}

/** The player has typed, or has moved the page or the focus: he means what is there now. */
function forget(): void {
  last = undefined;
  isByPointer = false;
  clearInterval(watch);
  frameCover.remove();
}

/** The controls that wait for an answer, and since when. */
const waiting = new WeakMap<Element, number>();

/**
 * For a press that brings something new, such as a dialog. Until it is there, another press on the same control would
 * only ask for it again.
 */
export async function answerPress<T>(give: () => Promise<T>): Promise<T> {
  const press = last;
  const control = press?.control.deref();
  if (!press || !control) return give();
  waiting.set(control, performance.now());
  try {
    const answer = await give();
    press.answeredAt = performance.now();
    return answer;
  } finally {
    waiting.delete(control);
  }
}

function isAnswered(target: Element): boolean {
  const control = controlOf(target);
  if (downAt - (waiting.get(control) ?? -Infinity) < PATIENCE_MS) return false;
  return last?.control.deref() !== control || downAt - last.answeredAt >= READING_MS;
}

const endPress = () => setTimeout(() => (counts = undefined));

function stop(event: Event): void {
  event.preventDefault();
  event.stopImmediatePropagation();
}

const options = { capture: true, passive: true };
addEventListener(
  'input',
  // Boxes tell it too, but then nobody has typed.
  ({ target }) => (target as Element).matches('[type=checkbox], [type=radio]') || forget(),
  options,
);
addEventListener('wheel', (turn) => last?.roll(turn) && forget(), options);
// The browser takes over the finger when it moves the page.
addEventListener('pointercancel', forget, options);
addEventListener(
  'pointerdown',
  ({ timeStamp, pointerType }) => {
    downAt = timeStamp;
    coverAtDown = topCover();
    isByPointer = true;
    isByMouse = pointerType === 'mouse';
    counts = undefined;
  },
  options,
);
addEventListener('keyup', endPress, options);
// The opening movement of a dialog is over.
document.addEventListener('didPresent', () => last?.cover.renew(), options);
document.addEventListener(
  'load',
  ({ target }) => target instanceof HTMLIFrameElement && last?.lookInto(target),
  options,
);

addEventListener(
  'keydown',
  (press) => {
    const { key, repeat, timeStamp } = press;
    const target = press.target as Element;
    const isPress = key === 'Enter' || (key === ' ' && !target.matches('input, textarea'));
    if (!isPress) {
      if (key !== 'Escape') forget();
      return;
    }
    // A key that is held down repeats its event. Only the first one is the beginning.
    if (!repeat) [downAt, coverAtDown] = [timeStamp, topCover()];
    // The focus may still lie behind a dialog that has just opened.
    const isCovered = topCover()?.contains(target) === false;
    const isMeant = !isCovered && (last?.isMeantByKey(downAt) ?? true);
    counts = isMeant && isAnswered(target) && isRead(target);
    if (!counts) stop(press);
    else if (!repeat) follow(new Press(downAt, target));
  },
  { capture: true },
);

addEventListener(
  'click',
  (click) => {
    const target = click.target as Element;
    const isFirst = counts === undefined;
    if (isFirst) {
      if (!isByPointer) [downAt, coverAtDown] = [click.timeStamp, topCover()];
      const isMeant = isByPointer
        ? isAtRest(target) && (last?.isMeantByTap(click, downAt) ?? true)
        : (last?.isMeantByReader(downAt) ?? true);
      counts = isMeant && isAnswered(target) && isRead(target);
      if (counts) follow(new Press(downAt, target, isByPointer ? click : undefined));
      isByPointer = false;
      endPress();
    }
    // The button may have changed since a key went down.
    if (!counts || !isRead(target)) stop(click);
  },
  { capture: true },
);

/** The last change of the buttons and alerts that have come, or have changed their meaning, by themselves. */
const changes = new WeakMap<Element, { readAt: number }>();

/**
 * Call it when a button or an alert has come, or has changed its meaning, by itself: for a moment, no press counts there.
 */
export function letRead(part: HTMLElement): void {
  const change = { readAt: Infinity };
  changes.set(part, change);
  part.ariaDisabled = 'true';
  let seenSince = performance.now();
  const look = () => {
    if (changes.get(part) !== change) return;
    // "Please wait" may lie over it, and its dialog may not have opened yet.
    const isSeen = isUncovered(part) && !part.closest('.overlay-hidden');
    if (part.isConnected && !isSeen) seenSince = performance.now();
    const readAt = seenSince + READING_MS;
    const rest = readAt - performance.now();
    if (rest > 0) setTimeout(look, Math.min(rest, LOOK_MS));
    else {
      part.ariaDisabled = null;
      change.readAt = readAt;
    }
  };
  look();
}

/** Whether the player has just pressed something else, and so knows what this control does now. */
export const isExpected = (control: Element): boolean =>
  last !== undefined &&
  last.control.deref() !== control &&
  performance.now() - last.countedAt < EFFECT_MS;

/** When controls have last moved by themselves. */
const moves = new WeakMap<Element, number>();

/** Call it when a control has moved by itself: a finger or a mouse may have been on its way to what lay there before. */
export function tellMove(control: Element): void {
  moves.set(control, performance.now());
}

const isAtRest = (target: Element): boolean =>
  downAt - (moves.get(controlOf(target)) ?? -Infinity) >= READING_MS;

/** When the player has last done anything. */
let actedAt = -Infinity;
for (const deed of ['pointerdown', 'keydown', 'input', 'popstate']) {
  addEventListener(deed, () => (actedAt = performance.now()), options);
}

/** Whether the page may be changing because of what the player has just done. */
export const hasJustActed = (): boolean => performance.now() - actedAt < READING_MS;

/** Also false when the button has changed after the finger went down. */
const isRead = (target: Element): boolean =>
  [target.closest('button'), target.closest('ion-alert')].every(
    (part) => !part || downAt >= (changes.get(part)?.readAt ?? -Infinity),
  );
