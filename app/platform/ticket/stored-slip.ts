import type { SlipState } from './bet-slip.ts';
import { isSlip } from './slip-form.ts';
import { tidySlip } from './slip-picks.ts';
import { withOwnStake } from './stake.ts';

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
export function readStoredSlip(stored: unknown, systemLimit: number): SlipState | undefined {
  const { form, slip } = (stored ?? {}) as Partial<StoredSlip>;
  return form === currentForm && slip && isSlip(slip, systemLimit) ? tidySlip(slip) : undefined;
}
