import type { SlipMatch, SlipState } from './bet-slip.ts';
import { isSlip } from './slip-form.ts';
import { tidySlip } from './slip-picks.ts';
import { withOwnStake } from './stake.ts';

/** Raise this number when slips of earlier versions can no longer be read. */
const currentForm = 1;

interface StoredSlip {
  form: number;
  slip: SlipState;
  /** The player to whom the slip belongs. Missing while it is that of a visitor. */
  player?: string;
}

/** Stored without the gift, which is chosen only for one visit and one tab. */
export function toStoredSlip(slip: SlipState, player?: string): StoredSlip {
  return { form: currentForm, slip: withOwnStake(slip), player };
}

export function ownerOf(stored: unknown): string | undefined {
  return (stored as StoredSlip | null)?.player;
}

/**
 * Undefined for anything that is not a slip in the current form. The player then
 * begins with an empty slip.
 */
export function readStoredSlip(stored: unknown, systemLimit: number): SlipState | undefined {
  const { form, slip } = (stored ?? {}) as Partial<StoredSlip>;
  if (form !== currentForm || !slip || !isSlip(slip, systemLimit)) return undefined;
  const tidy = tidySlip(slip);
  return { ...tidy, matches: tidy.matches.map(withoutRefusal) };
}

/** What a refusal has left on the slip is about a bet of the last visit. */
function withoutRefusal(match: SlipMatch): SlipMatch {
  const tips = match.tips.map((tip) => ({ ...tip, refusedOdd: undefined }));
  return { ...match, messages: undefined, tips };
}
