import { currentOdd, pickCodeOf } from './bet-slip.ts';
import type { BetSlipTip, SlipState } from './bet-slip.ts';
import { withoutChangeMessage } from './slip-messages.ts';
import { changeMatch } from './slip-picks.ts';

/** The current odd of a pick, from the feed, the offer or the server; 0 when it is closed. */
export interface OddUpdate {
  matchCode: number;
  /** The tip type. */
  pickCode: number;
  odd: number;
}

function findTip(
  { matches }: SlipState,
  { matchCode, pickCode }: OddUpdate,
): BetSlipTip | undefined {
  const match = matches.find(({ code }) => code === matchCode);
  return match?.tips.find((tip) => pickCodeOf(tip) === pickCode);
}

function changeTip(
  slip: SlipState,
  { matchCode, pickCode }: OddUpdate,
  change: (tip: BetSlipTip) => BetSlipTip,
): SlipState {
  return changeMatch(slip, matchCode, (match) => ({
    ...match,
    tips: match.tips.map((tip) => (pickCodeOf(tip) === pickCode ? change(tip) : tip)),
  }));
}

/**
 * A changed odd waits for the player's consent, unless changes are accepted automatically. When an odd
 * closes and opens again with the same value, no new consent is needed.
 */
function withOdd(tip: BetSlipTip, odd: number, acceptAutomatically: boolean): BetSlipTip {
  const agreedOdd = tip.oddBeforeClosing ?? tip.odd;
  const settled = {
    ...tip,
    newOdd: undefined,
    oddBeforeClosing: undefined,
    refusedOdd: undefined,
  };
  if (odd === 0) return { ...settled, odd, oddBeforeClosing: agreedOdd };
  if (acceptAutomatically || odd === agreedOdd) return { ...settled, odd };
  return { ...settled, odd: agreedOdd, newOdd: odd };
}

/** Sets the odd that a pick has in the offer. */
export function updateOdd(
  slip: SlipState,
  update: OddUpdate,
  acceptAutomatically: boolean,
): SlipState {
  const tip = findTip(slip, update);
  if (!tip || update.odd === tip.refusedOdd) return slip;
  if (update.odd === currentOdd(tip) && tip.refusedOdd === undefined) return slip;
  return changeTip(slip, update, () => withOdd(tip, update.odd, acceptAutomatically));
}

/**
 * Sets the odd that came with a refusal. The offer can be some seconds older, as behind a cache. So the
 * refused odd does not count again before the offer has had another one. A closed odd opens again with the
 * offer, because no later refusal could correct it.
 */
export function correctOdd(
  slip: SlipState,
  update: OddUpdate,
  acceptAutomatically: boolean,
): SlipState {
  const tip = findTip(slip, update);
  if (!tip || update.odd === currentOdd(tip)) return slip;
  const refusedOdd = tip.refusedOdd ?? tip.oddBeforeClosing ?? tip.odd;
  return changeTip(slip, update, () => ({
    ...withOdd(tip, update.odd, acceptAutomatically),
    refusedOdd: update.odd === 0 ? undefined : refusedOdd,
  }));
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

/** Accepts one changed odd, unless it has changed again or closed meanwhile. */
export function acceptOdd(slip: SlipState, update: OddUpdate): SlipState {
  if (findTip(slip, update)?.newOdd !== update.odd) return slip;
  const accepted = changeTip(slip, update, (tip) => ({
    ...tip,
    odd: update.odd,
    newOdd: undefined,
  }));
  return changeMatch(accepted, update.matchCode, (match) =>
    withoutChangeMessage(match, update.pickCode),
  );
}

export function acceptAllOdds(slip: SlipState): SlipState {
  const changed = slip.matches.flatMap(({ code, tips }) =>
    tips.flatMap((tip) =>
      tip.newOdd === undefined
        ? []
        : [{ matchCode: code, pickCode: pickCodeOf(tip), odd: tip.newOdd }],
    ),
  );
  return changed.reduce(acceptOdd, slip);
}
