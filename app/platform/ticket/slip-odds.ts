import { currentOdd, pickCodeOf } from './bet-slip.ts';
import type { BetSlipTip, SlipMatch, SlipMessage, SlipState } from './bet-slip.ts';
import { CHANGED_ODD, changeMatch } from './slip-picks.ts';

/** The current odd of a pick, from the feed, the offer or the server; 0 when it is closed. */
export interface OddUpdate {
  matchCode: number;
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

/** Each pick has only one message about its odd. A new one takes the place of the old one. */
function withMessage(match: SlipMatch, pickCode: number, message?: SlipMessage): SlipMatch {
  const isBefore = ({ messageCode, messageParams }: SlipMessage) =>
    messageCode === CHANGED_ODD && Number(messageParams[4]) === pickCode;
  const place = match.messages.findIndex(isBefore);
  const others = match.messages.filter((other) => !isBefore(other));
  const messages = message
    ? others.toSpliced(place < 0 ? others.length : place, 0, message)
    : others;
  return { ...match, messages };
}

/**
 * Sets the odd of a pick. A changed odd waits for the player's consent, unless changes are accepted
 * automatically; `describe` then writes the message. When an odd closes and opens again with the same
 * value, no new consent is needed.
 */
export function updateOdd(
  slip: SlipState,
  { matchCode, pickCode, odd }: OddUpdate,
  acceptAutomatically: boolean,
  describe: (tip: BetSlipTip, newOdd: number) => string,
): SlipState {
  const match = slip.matches.find(({ code }) => code === matchCode);
  const tip = match?.tips.find((candidate) => pickCodeOf(candidate) === pickCode);
  if (!tip || currentOdd(tip) === odd) return slip;

  const agreedOdd = tip.oddBeforeClosing ?? tip.odd;
  const settled = { ...tip, newOdd: undefined, oddBeforeClosing: undefined };
  const apply = (changed: BetSlipTip, message?: SlipMessage) =>
    changeMatch(slip, matchCode, (owner) =>
      withMessage(
        changeTip(owner, pickCode, () => changed),
        pickCode,
        message,
      ),
    );
  if (odd === 0) return apply({ ...settled, odd, oddBeforeClosing: agreedOdd });
  if (acceptAutomatically || odd === agreedOdd) return apply({ ...settled, odd });

  const waiting = { ...settled, odd: agreedOdd, newOdd: odd };
  return apply(waiting, {
    message: describe(waiting, odd),
    messageCode: CHANGED_ODD,
    messageParams: [agreedOdd, matchCode, tip.name, odd, pickCode],
  });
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

/** Accepts one changed odd. The caller must remove its message. */
export function acceptOdd(slip: SlipState, { matchCode, pickCode, odd }: OddUpdate): SlipState {
  return changeMatch(slip, matchCode, (match) =>
    changeTip(match, pickCode, (tip) => ({ ...tip, odd, newOdd: undefined })),
  );
}

export function removeMessage(slip: SlipState, matchCode: number, place: number): SlipState {
  return changeMatch(slip, matchCode, (match) => ({
    ...match,
    messages: match.messages.toSpliced(place, 1),
  }));
}

export function acceptNewOdds(slip: SlipState): SlipState {
  const matches = slip.matches.map((match) => ({
    ...match,
    tips: match.tips.map((tip) => ({ ...tip, odd: currentOdd(tip), newOdd: undefined })),
    messages: match.messages.filter(({ messageCode }) => messageCode !== CHANGED_ODD),
  }));
  return { ...slip, matches };
}
