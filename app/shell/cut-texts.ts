/**
 * Shows the full text as a tooltip when the mouse rests on a text that ends in "…". One listener serves
 * the whole page, so that the rows of long lists need none.
 */
export function revealCutText({ target, pointerType }: PointerEvent): void {
  if (pointerType !== 'mouse' || !(target instanceof HTMLElement)) return;
  // The hit area of a link or button may cover its texts, so the tooltip belongs to the link or button.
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
