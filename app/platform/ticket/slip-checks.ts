import { currentOdd, isRepeated } from './bet-slip.ts';
import type {
  BetSlip,
  BetSlipTip,
  OfferedMatch,
  SlipMatch,
  SlipState,
  TicketGift,
} from './bet-slip.ts';
import { calculateSlip } from './slip-figures.ts';
import type { TicketRules } from './ticket-rules.ts';

export type SlipFault =
  | 'stake-too-low'
  | 'stake-too-high'
  | 'too-many-matches'
  | 'too-many-combinations'
  | 'match-needs-more-matches'
  | 'closed-odd'
  | 'match-twice'
  | 'changed-odd'
  | 'no-combination'
  | 'gift-does-not-fit';

/** Whether the match can be played only on a slip with more matches. */
export function needsMoreMatches({ conditions }: OfferedMatch, matchCount: number): boolean {
  return Number(conditions) > matchCount;
}

/**
 * A match that is on the slip under two codes. Such picks can exclude each other, so their odds must not be
 * multiplied.
 */
export function findRepeated<T extends OfferedMatch>(matches: readonly T[]): T | undefined {
  return matches.find(isRepeated);
}

/** Two bets on the same match can exclude each other. What they would win together, nobody can win. */
export function canWin(slip: BetSlip): boolean {
  return slip.noOfCombinations > 0 && !findRepeated(slip.getMatchesAsArray());
}

/**
 * A closed odd counts as it was before it closed. Otherwise an odd that is closed for a moment, or a lost
 * connection, would switch the gift off, and the player would pay in cash.
 */
export function fitsGift({ matches }: Pick<SlipState, 'matches'>, gift: TicketGift): boolean {
  const isHighEnough = ({ tips }: SlipMatch) =>
    tips.every(
      ({ odd, oddBeforeClosing = Infinity }) => (odd || oddBeforeClosing) >= gift.minOddsPerTip,
    );
  return matches.length >= Math.max(1, gift.minNumOfMatches) && matches.every(isHighEnough);
}

/**
 * The first reason why the slip cannot be placed, with the match that causes it, if it is a single one.
 */
export function findFault(
  slip: SlipState,
  rules: TicketRules,
  gift?: TicketGift,
): { fault: SlipFault; match?: SlipMatch } | undefined {
  const { matches } = slip;
  const payin = slip.payin ?? 0;
  if (payin < rules.minPayin) return { fault: 'stake-too-low' };
  if (payin > (rules.maxPayin ?? Infinity)) return { fault: 'stake-too-high' };
  if (matches.length > rules.maxMatches) return { fault: 'too-many-matches' };

  const { noOfCombinations } = calculateSlip(slip, rules);
  if (noOfCombinations > rules.maxCombinations) return { fault: 'too-many-combinations' };

  const withTip = (isFaulty: (tip: BetSlipTip) => boolean) =>
    matches.find(({ tips }) => tips.some(isFaulty));
  const lonely = matches.find((match) => needsMoreMatches(match, matches.length));
  if (lonely) return { fault: 'match-needs-more-matches', match: lonely };
  const closed = withTip((tip) => currentOdd(tip) === 0);
  if (closed) return { fault: 'closed-odd', match: closed };
  const repeated = findRepeated(matches);
  if (repeated) return { fault: 'match-twice', match: repeated };
  const changed = withTip((tip) => tip.newOdd !== undefined);
  if (changed) return { fault: 'changed-odd', match: changed };

  if (noOfCombinations === 0) return { fault: 'no-combination' };
  if (gift && !fitsGift(slip, gift)) return { fault: 'gift-does-not-fit' };
  return undefined;
}
