/**
 * Gives a frame the height that the page inside asks for with the message `{ height }`. Returns what ends it.
 * Messages of other windows and other hosts do not count.
 */
export function followFrameHeight(frame: HTMLIFrameElement, origin: string): () => void {
  const follow = (event: MessageEvent<{ height?: unknown } | null>) => {
    if (event.source !== frame.contentWindow || event.origin !== origin) return;
    const height = event.data?.height;
    if (typeof height === 'number' && height > 0) frame.style.height = `${height}px`;
  };
  addEventListener('message', follow);
  return () => removeEventListener('message', follow);
}
