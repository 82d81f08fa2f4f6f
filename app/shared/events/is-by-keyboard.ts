/**
 * Whether a keyboard or a screen reader has clicked. Firefox counts a click when Enter follows a link, but names no
 * pointer for it.
 */
export const isByKeyboard = (click: MouseEvent): boolean =>
  click.detail === 0 || (click as PointerEvent).pointerType === '';
