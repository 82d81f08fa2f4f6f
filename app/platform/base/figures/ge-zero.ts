/** A figure of the score, or nothing while the feed does not know it: it is then missing or negative. */
export const geZero = (value: number | null | undefined): number | '' =>
  typeof value === 'number' && value >= 0 ? value : '';
