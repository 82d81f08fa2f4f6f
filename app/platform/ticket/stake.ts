import type { SlipState } from './bet-slip.ts';
import { fromHundredths, toHundredths } from '../money/hundredths.ts';
import { readTypedAmount } from '../money/typed-amount.ts';
import type { TicketRules } from './ticket-rules.ts';

/** Above it a number no longer holds every hundredth. */
export const LARGEST_AMOUNT = Math.floor(Number.MAX_SAFE_INTEGER / 100);

/** 1.159 becomes 1.15; 1.15 stays, although 1.15 × 100 is a little less than 115. */
function cutToHundredths(amount: number): number {
  const nearest = Math.round(amount * 100);
  return (nearest / 100 > amount ? nearest - 1 : nearest) / 100;
}

/** What the stake field means while the player types; no number leaves the stake as it is. */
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

/** `balance` is the one in use; a visitor has none and no limit by it. */
export function increaseStake(payin: number | null, rules: TicketRules, balance?: number): number {
  return stepStake(payin, rules.payinStep, rules, balance);
}

/** The stake after the balance in use has changed: lowered to it, never raised. */
export function correctStake(payin: number | null, balance: number): number | null {
  return payin === null ? null : Math.min(payin, Math.max(balance, 0));
}

export function withPayin(slip: SlipState, payin: number | null): SlipState {
  return { ...slip, payin, lastPayin: payin ? payin : slip.lastPayin };
}

/** The slip without its gift, whose amount must never become a stake of the player's own money. */
export function withOwnStake({ ownStake, ...slip }: SlipState): SlipState {
  return { ...slip, ...ownStake };
}
