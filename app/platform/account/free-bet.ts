import type { FreeBetAccount } from './balance-records.ts';

type Balance = Pick<FreeBetAccount, 'balance' | 'freebetTotalBonusInfo'>;

/** The part of the free bet that waits until its bonuses have been played through. */
export function blockedAmount({ freebetTotalBonusInfo }: Balance): number {
  return Number(freebetTotalBonusInfo?.totalBlockedAmount ?? 0);
}

/** The part that the player can bet with. */
export function usableFreeBet(account: Balance): number {
  return Number(account.balance) - blockedAmount(account);
}
