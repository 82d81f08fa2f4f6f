/**
 * Order of two dotted versions: -1, 0 or 1. Parts count as numbers; where all common parts are equal,
 * the shorter text is the smaller one. A part that is no number equals any other.
 */
export function compareVersion(a: string, b: string): -1 | 0 | 1 {
  const [left, right] = [a, b].map((version) =>
    version.split('.').map((part) => parseInt(part, 10)),
  );
  for (let i = 0; i < Math.min(left.length, right.length); i++) {
    if (left[i] > right[i]) return 1;
    if (left[i] < right[i]) return -1;
  }
  return Math.sign(left.length - right.length) as -1 | 0 | 1;
}
