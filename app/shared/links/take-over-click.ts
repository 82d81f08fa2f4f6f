/**
 * Takes over a click on a link, for links that do more than lead to their address. False when the
 * browser shall follow it: the player asked for a new tab or window.
 */
export function takeOverClick(event: MouseEvent): boolean {
  if (event.ctrlKey || event.metaKey || event.shiftKey || event.altKey) return false;
  event.preventDefault();
  return true;
}
