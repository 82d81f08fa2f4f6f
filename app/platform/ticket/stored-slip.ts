import { pickCodeOf } from './bet-slip.ts';
import type { BetSlipTip, SlipMatch, SlipMessage, SlipState } from './bet-slip.ts';
import { tidySlip } from './slip-picks.ts';
import { LARGEST_AMOUNT, withOwnStake } from './stake.ts';

/** Grows when a slip of an earlier version of the client can no longer be read. */
const currentForm = 1;

interface StoredSlip {
  form: number;
  slip: SlipState;
}

/** A gift is chosen for one visit and one tab. */
export function toStoredSlip(slip: SlipState): StoredSlip {
  return { form: currentForm, slip: withOwnStake(slip) };
}

/** Undefined for anything that is not a slip of the current form: the player then begins anew. */
export function readStoredSlip(stored: unknown): SlipState | undefined {
  const { form, slip } = (stored ?? {}) as Partial<StoredSlip>;
  return form === currentForm && slip && isSlip(slip) ? tidySlip(slip) : undefined;
}

function isSlip({ matches, hits, payin, lastPayin }: Partial<SlipState>): boolean {
  return (
    isListOf(matches, isMatch) &&
    new Set(matches.map(({ code }) => code)).size === matches.length &&
    hits instanceof Object &&
    Object.values(hits).every((chosen) => Array.isArray(chosen)) &&
    isFigure(payin ?? 0) &&
    isFigure(lastPayin)
  );
}

function isMatch({ code, systemId, kickOffTime, messages, tips }: SlipMatch): boolean {
  return (
    isFigure(code) &&
    isFigure(kickOffTime) &&
    typeof systemId === 'string' &&
    isListOf<SlipMessage>(messages, ({ messageParams }) => Array.isArray(messageParams)) &&
    isListOf(tips, isTip) &&
    tips.length > 0
  );
}

function isTip(tip: BetSlipTip): boolean {
  return [pickCodeOf(tip), tip.odd, tip.newOdd ?? 0, tip.oddBeforeClosing ?? 0].every(isFigure);
}

function isListOf<T>(list: unknown, fits: (record: T) => boolean): list is readonly T[] {
  return Array.isArray(list) && list.every((record: T) => record && fits(record));
}

function isFigure(value: unknown): boolean {
  return typeof value === 'number' && value >= 0 && value <= LARGEST_AMOUNT;
}
