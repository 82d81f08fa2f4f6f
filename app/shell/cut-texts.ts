/**
 * A text that ends in "…" tells the rest to a mouse that rests on it. One listener does it for all,
 * so that the rows of long lists pay nothing for it.
 */
export function revealCutText({ target, pointerType }: PointerEvent): void {
  if (pointerType !== 'mouse' || !(target instanceof HTMLElement)) return;
  // A link or button answers for its texts: its hit area may lie over them.
  const control = target.closest<HTMLElement>('a, button');
  const holder = control ?? target;
  if (holder.title) return;
  const cut = [holder, ...(control?.children ?? [])].filter(isCut);
  if (cut.length === 0) return;
  holder.title = cut.map(({ innerText }) => innerText.trim()).join('\n');
  holder.addEventListener('pointerleave', () => holder.removeAttribute('title'), { once: true });
}

function isCut(text: Element): text is HTMLElement {
  return getComputedStyle(text).textOverflow === 'ellipsis' && text.scrollWidth > text.clientWidth;
}
