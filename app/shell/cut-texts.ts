/**
 * A text that ends in "…" tells the rest to a mouse that rests on it. One listener does it for all,
 * so that the rows of long lists pay nothing for it.
 */
export function revealCutText({ target, pointerType }: PointerEvent): void {
  if (pointerType !== 'mouse' || !(target instanceof HTMLElement) || target.title) return;
  // The hit area of a link or button may lie over its texts.
  const texts = target.matches('a, button') ? [target, ...target.children] : [target];
  const cut = texts.filter(isCut).map(({ textContent }) => textContent.trim());
  if (cut.length === 0) return;
  target.title = cut.join('\n');
  target.addEventListener('pointerleave', () => target.removeAttribute('title'), { once: true });
}

function isCut(text: Element): boolean {
  return getComputedStyle(text).textOverflow === 'ellipsis' && text.scrollWidth > text.clientWidth;
}
