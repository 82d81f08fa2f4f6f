/**
 * For links that do more than open their address. Returns true when the client handles the click, and
 * false when the browser should, because the player asked for a new tab or window.
 */
export function takeOverClick(event: MouseEvent): boolean {
  if (event.ctrlKey || event.metaKey || event.shiftKey || event.altKey) return false;
  event.preventDefault();
  return true;
}
