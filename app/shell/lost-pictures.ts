import { operatorIsBack } from '../platform/base/retry-pause';

/** Asks again for pictures that did not arrive, as soon as the connection is back. Browsers leave them empty. */
export function renewLostPictures(): void {
  // Weak, because the connection may never be lost, and pages that have closed must not stay in memory till then.
  const lost = new WeakSet<EventTarget>();
  document.addEventListener('error', ({ target }) => target && lost.add(target), { capture: true });
  operatorIsBack.subscribe(() => {
    for (const picture of document.images) {
      if (lost.delete(picture)) picture.setAttribute('src', picture.src);
    }
  });
}
