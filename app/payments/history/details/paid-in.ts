import type { Transaction } from '../../../platform/payments/transaction-records';

/**
 * Whether money was paid in, which games and the account see from opposite sides: what comes to the account
 * as a win, a game has paid out. Undefined when the money has no direction.
 */
export function isPaidIn(
  { reservationType }: Transaction,
  where: 'game' | 'account',
): boolean | undefined {
  if (reservationType !== 'IN' && reservationType !== 'OUT') return undefined;
  return (reservationType === 'IN') === (where === 'account');
}

/** Key of the text for it. */
export const paymentText = (paidIn: boolean): string =>
  paidIn ? 'profile_t_history.payin' : 'global.withdraw';
