/**
 * The nearest whole amount, for receivers who take no hundredths. "" when there is no amount or when it is
 * outside the limits.
 */
export function wholeAmount(typed: string | number | null | undefined, min: number, max: number) {
  const amount = Number(typed);
  return amount && amount >= min && amount <= max ? String(Math.round(amount)) : '';
}
