import type { BalanceState } from '../../../platform/account/balance-records';

/** A balance that comes without a reserved amount leaves the one that is shown. */
export function keepReserved(
  shown: Partial<BalanceState>,
  { balance, reserved = shown.reserved }: BalanceState,
): Partial<BalanceState> {
  return { balance, reserved };
}
