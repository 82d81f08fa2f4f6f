import type { Amount, FreeBetAccount } from '../../../platform/account/balance-records';
import { blockedAmount, usableFreeBet } from '../../../platform/account/free-bet';

/** Amounts of the free bet in the profile popover. */
export interface BonusRows {
  /** Undefined when the popover shows no row for it. */
  usable?: Amount;
  locked: number;
}

/** On the phone a free bet without a locked part shows the live balance, even when that is 0. */
export function bonusRows(
  account: FreeBetAccount,
  liveBalance: Amount | undefined,
  isMobile: boolean,
): BonusRows {
  const locked = blockedAmount(account);
  const usable = usableFreeBet(account);
  if (isMobile) return { locked, usable: locked > 0 ? usable : liveBalance };
  return { locked, usable: usable || undefined };
}
