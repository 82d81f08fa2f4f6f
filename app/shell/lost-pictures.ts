import { operatorIsBack } from '../platform/base/requests/retry-pause';

/**
 * Pictures that did not arrive get the class "lost", so that no broken one is shown. Browsers never ask for them
 * again. This does it as soon as the connection is back.
 */
export function renewLostPictures(): void {
  // Weak, because the connection may never be lost, and pages that have closed must not stay in memory till then.
  const lost = new WeakSet<Element>();
  const mark = ({ type, target }: Event) => {
    if (!(target instanceof HTMLImageElement)) return;
    const isLost = type === 'error';
    if (isLost) lost.add(target);
    target.classList.toggle('lost', isLost);
  };
  for (const type of ['error', 'load']) document.addEventListener(type, mark, { capture: true });
  operatorIsBack.subscribe(() => {
    for (const picture of document.images) {
      if (lost.delete(picture)) picture.setAttribute('src', picture.src);
    }
  });
}
