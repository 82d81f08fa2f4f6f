/**
 * Money and odds are counted in whole hundredths as `bigint`: products of many odds stay exact, and
 * every rounding is one visible division. Numbers appear only where a record is read or written.
 */
export const ONE = 100n;

export function toHundredths(amount: number): bigint {
  return BigInt(Math.round(amount * 100));
}

export function fromHundredths(hundredths: bigint): number {
  return Number(hundredths) / 100;
}

/** For amounts of 0 and more; a half goes up. */
export function divideRounded(amount: bigint, divisor: bigint): bigint {
  return (2n * amount + divisor) / (2n * divisor);
}

export function percentOf(amount: bigint, percent: number): bigint {
  return divideRounded(amount * toHundredths(percent), 100n * ONE);
}
