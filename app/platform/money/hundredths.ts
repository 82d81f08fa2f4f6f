/**
 * Money and odds are calculated in hundredths as `bigint`. So products of many odds stay exact, and every
 * rounding is one visible division. Normal numbers are used only to read and write records.
 */
export const ONE = 100n;

export function toHundredths(amount: number): bigint {
  return BigInt(Math.round(amount * 100));
}

export function fromHundredths(hundredths: bigint): number {
  return Number(hundredths) / 100;
}

/** For amounts that are not negative. A half is rounded up. */
export function divideRounded(amount: bigint, divisor: bigint): bigint {
  return (2n * amount + divisor) / (2n * divisor);
}

export function percentOf(amount: bigint, percent: number): bigint {
  return divideRounded(amount * toHundredths(percent), 100n * ONE);
}
