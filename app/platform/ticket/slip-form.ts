/*
 * Decides whether data of unknown shape can be used as a slip, going from the slip down to its
 * matches and their tips. It only answers yes or no and changes nothing.
 */
import { pickCodeOf } from './bet-slip.ts';
import type { BetSlipTip, SlipMatch, SlipState } from './bet-slip.ts';
import { isSystemId } from './slip-picks.ts';
import { LARGEST_AMOUNT } from './stake.ts';

/**
 * Whether data from outside can be a slip. Groups must be within the limit, because every match shows a
 * button for each group.
 */
export function isSlip(
  { matches, hits, payin, lastPayin }: Partial<SlipState>,
  systemLimit: number,
): boolean {
  // The list check comes first, because the check for duplicate codes calls map on the matches.
  return (
    isListOf<SlipMatch>(matches, (match) => isMatch(match, systemLimit)) &&
    new Set(matches.map(({ code }) => code)).size === matches.length &&
    hits instanceof Object &&
    Object.values(hits).every((chosen) => Array.isArray(chosen)) &&
    isFigure(payin ?? 0) &&
    isFigure(lastPayin)
  );
}

function isMatch({ code, systemId, kickOffTime, tips }: SlipMatch, systemLimit: number): boolean {
  return (
    isFigure(code) &&
    isFigure(kickOffTime) &&
    isSystemId(systemId, systemLimit) &&
    isListOf(tips, isTip) &&
    tips.length > 0
  );
}

function isTip(tip: BetSlipTip): boolean {
  // The defaults apply to absent fields only. A null newOdd is rejected, whereas a null payin
  // passes.
  const { odd, newOdd = 0, oddBeforeClosing = 0, wins = '', mayWin = '' } = tip;
  return (
    [pickCodeOf(tip), odd, newOdd, oddBeforeClosing].every(isFigure) &&
    [wins, mayWin].every((results) => typeof results === 'string')
  );
}

function isListOf<T>(list: unknown, fits: (record: T) => boolean): list is readonly T[] {
  // A null record must be stopped here, since the checks destructure it.
  return Array.isArray(list) && list.every((record: T) => record && fits(record));
}

function isFigure(value: unknown): boolean {
  // NaN fails both comparisons, and numeric strings are refused.
  return typeof value === 'number' && value >= 0 && value <= LARGEST_AMOUNT;
}
