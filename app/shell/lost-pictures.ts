import { operatorIsBack } from '../platform/base/retry-pause';

/** Asks again for pictures that did not arrive, as soon as the connection is back. Browsers leave them empty. */
export function renewLostPictures(): void {
  const lost = new Set<HTMLImageElement>();
  const notice = ({ target }: Event) => {
    if (target instanceof HTMLImageElement) lost.add(target);
  };
  document.addEventListener('error', notice, { capture: true });
  operatorIsBack.subscribe(() => {
    const pictures = [...lost].filter(({ isConnected }) => isConnected);
    lost.clear();
    for (const picture of pictures) picture.setAttribute('src', picture.src);
  });
}
