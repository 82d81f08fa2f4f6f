import { pickCodeOf } from './bet-slip.ts';
import type { BetSlipTip, SlipMatch, SlipMessage, SlipState } from './bet-slip.ts';

/** A message with the match on the slip under which it stands. */
export interface MatchMessage extends SlipMessage {
  matchCode: number;
}

export const CHANGED_ODD = 1003;

/** The slip with these messages only. What the operator said before is about an earlier bet. */
export function withMessages(slip: SlipState, told: readonly MatchMessage[]): SlipState {
  const matches = slip.matches.map((match) => {
    const messages = told.filter(({ matchCode }) => matchCode === match.code);
    return match.messages || messages.length > 0 ? { ...match, messages } : match;
  });
  return { ...slip, matches };
}

/** What the operator says about the new odd of a pick. Undefined when the odd has changed again since. */
export function findChangeText({ messages }: SlipMatch, tip: BetSlipTip): string | undefined {
  return messages?.find(
    ({ messageCode, messageParams }) =>
      messageCode === CHANGED_ODD &&
      Number(messageParams?.[3]) === tip.newOdd &&
      Number(messageParams?.[4]) === pickCodeOf(tip),
  )?.message;
}
