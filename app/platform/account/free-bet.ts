import type { FreeBetAccount } from './balance-records.ts';

type Balance = Pick<FreeBetAccount, 'balance' | 'freebetTotalBonusInfo'>;

/** The part of the free bet that is blocked until its bonuses have been played. */
export function blockedAmount({ freebetTotalBonusInfo }: Balance): number {
  return Number(freebetTotalBonusInfo?.totalBlockedAmount ?? 0);
}

/** The part that the player can bet with. */
export function usableFreeBet(account: Balance): number {
  // Rounded, because the amount can become a stake, and 100.10 - 50.05 gives 50.0499… in floating point.
  return Math.round((Number(account.balance) - blockedAmount(account)) * 100) / 100;
}
