/** How far the operator's clock is ahead of the one of this device, in milliseconds. */
let ahead = 0;

/**
 * The operator's time, by which matches begin and offers end. The clock of the device may be wrong, so `Date.now()`
 * is only for spans that begin and end on the device.
 */
export function operatorNow(): number {
  return Date.now() + ahead;
}

/**
 * Learns the operator's time from an answer. `date` is its header, written between the request and now, without
 * the part of a second.
 */
export function compareClocks(date: string | null, requestedAt: number): void {
  const moment = Date.parse(date ?? '');
  if (Number.isNaN(moment)) return;
  const [least, most] = [moment - Date.now(), moment + 999 - requestedAt];
  ahead = Math.min(Math.max(ahead, least), most);
}
