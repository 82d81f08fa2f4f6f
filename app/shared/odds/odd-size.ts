/** The classes for the size of an odd in its button. */
export function sizeOf({ length }: string): string {
  if (length < '10.00'.length) return '';
  if (length < '100.00'.length) return ' odd-btn--wide';
  return length > '100.00'.length ? ' odd-btn--long odd-btn--longest' : ' odd-btn--long';
}
