import { isSwitchedOn } from '../base/configuration/settings';

/** The settings that offer withdrawals, one for each way. */
const withdrawalSwitches = [
  'OVIX_WITHDRAWAL_BANK_REQUEST_ALLOWED',
  'OVIX_ENABLE_PAYOUT_BETTING_SHOP',
  'OVIX_ENABLE_ATM_PAYTEN_WITHDRAWAL',
] as const;

export type WithdrawalSwitch = (typeof withdrawalSwitches)[number];

export const offersWithdrawals = (): boolean =>
  withdrawalSwitches.some((name) => isSwitchedOn(name));
