const second = 1000;
const minute = 60 * second;
const hour = 60 * minute;
const day = 24 * hour;

/** Days, hours, minutes and seconds until the end. All are "--" without an end, and when it has passed. */
export function timeLeft(end: number | undefined, now: number): string[] {
  if (end === undefined || end < now) return ['--', '--', '--', '--'];
  const left = end - now;
  return [
    Math.floor(left / day),
    Math.floor(left / hour) % 24,
    Math.floor(left / minute) % 60,
    Math.floor(left / second) % 60,
  ].map((figure) => String(figure).padStart(2, '0'));
}
