import { currentOdd, pickCodeOf } from './bet-slip.ts';
import type { BetSlipTip, SlipMatch, SlipState } from './bet-slip.ts';
import { changeMatch } from './slip-picks.ts';

/** The current odd of a pick, from the feed, the offer or the server; 0 when it is closed. */
export interface OddUpdate {
  matchCode: number;
  /** The tip type. */
  pickCode: number;
  odd: number;
}

function changeTip(
  match: SlipMatch,
  pickCode: number,
  change: (tip: BetSlipTip) => BetSlipTip,
): SlipMatch {
  const tips = match.tips.map((tip) => (pickCodeOf(tip) === pickCode ? change(tip) : tip));
  return { ...match, tips };
}

/**
 * Sets the odd of a pick. A changed odd waits for the player's consent, unless changes are accepted
 * automatically. When an odd closes and opens again with the same value, no new consent is needed.
 */
export function updateOdd(
  slip: SlipState,
  { matchCode, pickCode, odd }: OddUpdate,
  acceptAutomatically: boolean,
): SlipState {
  const match = slip.matches.find(({ code }) => code === matchCode);
  const tip = match?.tips.find((candidate) => pickCodeOf(candidate) === pickCode);
  if (!tip || currentOdd(tip) === odd) return slip;

  const agreedOdd = tip.oddBeforeClosing ?? tip.odd;
  const settled = { ...tip, newOdd: undefined, oddBeforeClosing: undefined };
  const apply = (changed: BetSlipTip) =>
    changeMatch(slip, matchCode, (owner) => changeTip(owner, pickCode, () => changed));
  if (odd === 0) return apply({ ...settled, odd, oddBeforeClosing: agreedOdd });
  if (acceptAutomatically || odd === agreedOdd) return apply({ ...settled, odd });
  return apply({ ...settled, odd: agreedOdd, newOdd: odd });
}

/**
 * The slip without the odds of switched-off feeds. They count as closed until their
 * feed is switched on again.
 */
export function withoutFeeds(slip: SlipState, isOff: (feed: string) => boolean): SlipState {
  if (!slip.matches.some(({ feed }) => isOff(feed))) return slip;
  const close = (tip: BetSlipTip): BetSlipTip =>
    tip.odd === 0 ? tip : { ...tip, odd: 0, newOdd: undefined, oddBeforeClosing: tip.odd };
  const matches = slip.matches.map((match) =>
    isOff(match.feed) ? { ...match, tips: match.tips.map(close) } : match,
  );
  return { ...slip, matches };
}

export function hasNewOdd(slip: SlipState): boolean {
  return slip.matches.some(({ tips }) => tips.some((tip) => tip.newOdd !== undefined));
}

/** Accepts one changed odd. */
export function acceptOdd(slip: SlipState, { matchCode, pickCode, odd }: OddUpdate): SlipState {
  return changeMatch(slip, matchCode, (match) =>
    changeTip(match, pickCode, (tip) => ({ ...tip, odd, newOdd: undefined })),
  );
}

export function acceptNewOdds(slip: SlipState): SlipState {
  const matches = slip.matches.map((match) => ({
    ...match,
    tips: match.tips.map((tip) => ({ ...tip, odd: currentOdd(tip), newOdd: undefined })),
  }));
  return { ...slip, matches };
}
