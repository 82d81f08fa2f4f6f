import type { SlipState } from './bet-slip.ts';
import { fromHundredths, toHundredths } from '../money/hundredths.ts';
import { readTypedAmount } from '../money/typed-amount.ts';
import type { TicketRules } from './ticket-rules.ts';

/** Above this amount, a number cannot represent every hundredth. */
export const LARGEST_AMOUNT = Math.floor(Number.MAX_SAFE_INTEGER / 100);

/**
 * Cuts off further decimals: 1.159 becomes 1.15. But 1.15 must stay, although 1.15 × 100
 * is a little less than 115.
 */
function cutToHundredths(amount: number): number {
  const nearest = Math.round(amount * 100);
  return (nearest / 100 > amount ? nearest - 1 : nearest) / 100;
}

/** The stake that the text in the field means. When it is not a number, the stake does not change. */
export function readStake(
  entered: string | number | null,
  payin: number | null,
  { maxPayin = LARGEST_AMOUNT }: TicketRules,
): number | null {
  const amount = typeof entered === 'string' ? readTypedAmount(entered) : entered;
  if (amount === null) return null;
  if (amount === undefined || Number.isNaN(amount)) return payin;
  return cutToHundredths(Math.min(Math.max(amount, 0), maxPayin));
}

function stepStake(
  payin: number | null,
  step: number,
  { minPayin, maxPayin = LARGEST_AMOUNT }: TicketRules,
  balance = LARGEST_AMOUNT,
): number {
  const moved = fromHundredths(toHundredths(payin ?? 0) + toHundredths(step));
  return Math.max(minPayin, Math.min(moved, maxPayin, balance));
}

export function decreaseStake(payin: number | null, rules: TicketRules): number {
  return stepStake(payin, -rules.payinStep, rules);
}

/** `balance` is that of the account that pays. Visitors have none, so it does not limit their stake. */
export function increaseStake(payin: number | null, rules: TicketRules, balance?: number): number {
  return stepStake(payin, rules.payinStep, rules, balance);
}

/** The stake after a change of the paying account: lowered to its balance if necessary, never raised. */
export function correctStake(payin: number | null, balance: number): number | null {
  return payin === null ? null : Math.min(payin, Math.max(balance, 0));
}

export function withPayin(slip: SlipState, payin: number | null): SlipState {
  return { ...slip, payin, lastPayin: payin ? payin : slip.lastPayin };
}

/**
 * The slip without its gift. The amount of the gift must never become a stake that
 * the player pays himself.
 */
export function withOwnStake({ ownStake, ...slip }: SlipState): SlipState {
  return { ...slip, ...ownStake };
}
