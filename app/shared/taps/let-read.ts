import { READING_MS, stopPress } from './meant-presses';

const timers = new WeakMap<Element, ReturnType<typeof setTimeout>>();

/**
 * For a button or a dialog that has come, or has changed its meaning, by itself: for a moment, it takes no press, because
 * that was meant for what stood there before.
 */
export function letRead(part: Element, ms = READING_MS): void {
  const isFirst = !timers.has(part);
  clearTimeout(timers.get(part));
  part.ariaDisabled = 'true';
  part.addEventListener('click', stopPress, { capture: true });
  const end = () => {
    part.ariaDisabled = null;
    part.removeEventListener('click', stopPress, { capture: true });
  };
  timers.set(part, setTimeout(end, ms));
  if (!isFirst) return;
  // What a dialog brings along comes into sight with it.
  const begin = () => letRead(part, ms);
  part.closest('ion-modal, ion-alert')?.addEventListener('willPresent', begin, { once: true });
}
