import type { FreeBetAccount } from '../../../platform/account/balance-records';
import { blockedAmount, usableFreeBet } from '../../../platform/account/free-bet';

/** Amounts of the free bet in the profile popover. */
export interface BonusRows {
  /** Undefined when the popover shows no row for it. */
  usable?: number;
  locked: number;
}

/** On the phone a free bet without a locked part is shown even when it is 0. */
export function bonusRows(account: FreeBetAccount, isMobile: boolean): BonusRows {
  const locked = blockedAmount(account);
  const usable = usableFreeBet(account);
  return { locked, usable: usable || (isMobile ? 0 : undefined) };
}
