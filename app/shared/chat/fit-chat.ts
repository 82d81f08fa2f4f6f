import { fromEvent, map, merge, startWith, Subscription } from 'rxjs';
import type { NativeBridge } from '../../platform/native/native-bridge';

export type ChatDevice = 'ios' | 'android' | 'other';

const headers =
  ".header-component-root, header-component-root, [data-role='header'], [class*='header'][class*='root']";
const safeTop = 'env(safe-area-inset-top, 0px)';
const safeBottom = {
  ios: 'env(safe-area-inset-bottom, 0px)',
  android: 'max(env(safe-area-inset-bottom, 0px), var(--app-bottom-offset, 0px))',
};
const laidOutStyles = ['top', 'bottom', 'height', 'transform', 'padding-bottom'];

/**
 * The chat comes from outside and does not know where a phone has its notch and its keyboard. This fits its
 * window into the part of the screen that the player sees. To undo it, unsubscribe. `closed` tells that the window has gone.
 */
export function fitChat(
  root: ShadowRoot,
  device: ChatDevice,
  bridge: NativeBridge,
  closed: () => void,
): Subscription {
  const fitting = new Subscription();
  let laidOut: HTMLElement | undefined;
  const fit = () => {
    for (const header of root.querySelectorAll<HTMLElement>(headers)) {
      // The window begins below the notch already, so its header needs no distance of its own.
      set(header, { 'padding-top': '0px', 'margin-top': '0px' });
    }
    const window = root.querySelector<HTMLElement>('.root-component-root');
    if (!window && laidOut) {
      laidOut = undefined;
      closed();
    }
    if (!window || window === laidOut || device === 'other') return;
    laidOut = window;
    fitting.add(layOut(window, device, bridge));
  };
  const watcher = new MutationObserver(fit);
  watcher.observe(root, {
    childList: true,
    subtree: true,
    attributeFilter: ['style', 'class'],
  });
  fitting.add(() => watcher.disconnect());
  fit();
  return fitting;
}

function layOut(
  window: HTMLElement,
  device: 'ios' | 'android',
  bridge: NativeBridge,
): Subscription {
  const bottom = safeBottom[device];
  set(window, { top: safeTop, bottom, height: `calc(100dvh - ${safeTop} - ${bottom})` });
  const work = new Subscription(() => {
    for (const name of laidOutStyles) window.style.removeProperty(name);
  });
  if (device === 'ios') {
    work.add(
      fromEvent<FocusEvent>(window, 'focusin').subscribe(({ target }) =>
        // The keyboard comes after the focus.
        setTimeout(() =>
          (target as Element).scrollIntoView({
            block: 'nearest',
            inline: 'nearest',
            behavior: 'smooth',
          }),
        ),
      ),
    );
  }
  work.add(
    device === 'ios' && bridge.isNative()
      ? followKeyboard(window, bridge)
      : followVisiblePart(window, device),
  );
  return work;
}

/** In the app the keyboard covers the page, and only its height is known. */
function followKeyboard(window: HTMLElement, bridge: NativeBridge): Subscription {
  const names = [
    'keyboardWillShow',
    'keyboardDidShow',
    'keyboardWillHide',
    'keyboardDidHide',
  ] as const;
  return merge(...names.map((name) => bridge.keyboardEvents(name))).subscribe((height) =>
    set(window, { 'padding-bottom': `${Math.max(0, height)}px` }),
  );
}

/** A browser tells which part of the page the keyboard and the zoom leave visible. */
function followVisiblePart(window: HTMLElement, device: 'ios' | 'android'): Subscription {
  const { visualViewport } = globalThis;
  if (!visualViewport) return Subscription.EMPTY;
  return merge(fromEvent(visualViewport, 'resize'), fromEvent(visualViewport, 'scroll'))
    .pipe(
      startWith(null),
      map(() => visualViewport),
    )
    .subscribe(({ height, offsetTop }) =>
      set(window, {
        height: `${height}px`,
        transform: `translateY(${offsetTop}px)`,
        ...(device === 'ios' && {
          'padding-bottom': `${Math.max(0, innerHeight - height - offsetTop)}px`,
        }),
      }),
    );
}

/** The chat's own styles must not win. An unchanged value is not written again, or the watcher would never rest. */
function set({ style }: HTMLElement, values: Record<string, string>): void {
  for (const [name, value] of Object.entries(values)) {
    if (style.getPropertyValue(name) === value && style.getPropertyPriority(name)) continue;
    style.setProperty(name, value, 'important');
  }
}
