import { pickCodeOf } from './bet-slip.ts';
import type { BetSlipTip, SlipMatch, SlipState } from './bet-slip.ts';
import { tidySlip } from './slip-picks.ts';

/** Grows when a slip of an earlier version of the client can no longer be read. */
const currentForm = 1;

interface StoredSlip {
  form: number;
  slip: SlipState;
}

export function toStoredSlip(slip: SlipState): StoredSlip {
  return { form: currentForm, slip };
}

/** Undefined for anything that is not a slip of the current form: the player then begins anew. */
export function readStoredSlip(stored: unknown): SlipState | undefined {
  const { form, slip } = (stored ?? {}) as Partial<StoredSlip>;
  return form === currentForm && slip && isSlip(slip) ? tidySlip(slip) : undefined;
}

function isSlip({ matches, hits, payin, lastPayin }: Partial<SlipState>): boolean {
  return (
    Array.isArray(matches) &&
    matches.every(isMatch) &&
    typeof hits === 'object' &&
    Number.isFinite(payin ?? 0) &&
    Number.isFinite(lastPayin)
  );
}

function isMatch({ code, messages, tips }: Partial<SlipMatch>): boolean {
  return (
    Number.isFinite(code) &&
    Array.isArray(messages) &&
    Array.isArray(tips) &&
    tips.length > 0 &&
    tips.every(isTip)
  );
}

function isTip(tip: BetSlipTip): boolean {
  return Number.isFinite(pickCodeOf(tip)) && Number.isFinite(tip.odd);
}
