/** What changes this soon after a press is its effect. */
const EFFECT_MS = 100;

/** The last press that has counted. On a slow phone, it was heard later than it was made. */
let last: { control: WeakRef<Element>; heardAt: number } | undefined;
let isBeingAnswered = false;
/** For each press that `answerPress` is answering: whether the player still waits for that. */
const answers = new WeakMap<Element, () => boolean>();

export function beginAnswer(control: Element): void {
  last = { control: new WeakRef(control), heardAt: performance.now() };
  isBeingAnswered = true;
  setTimeout(() => (isBeingAnswered = false));
}

/** True until the next task of the browser, so no longer once the handler of a press has waited for a request or for code. */
export const isPressing = (): boolean => isBeingAnswered;

/** Whether what happens now is the effect of a press. Everything else comes by itself. */
export const hasJustPressed = (): boolean =>
  last !== undefined && performance.now() - last.heardAt < EFFECT_MS;

/** Some buttons are busy for other reasons, such as a payment that is on its way. */
export const isBusy = (control: Element): boolean =>
  control.ariaBusy === 'true' && (answers.get(control)?.() ?? true);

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
