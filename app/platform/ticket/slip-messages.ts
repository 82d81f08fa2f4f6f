import { pickCodeOf } from './bet-slip.ts';
import type { SlipMatch, SlipMessage, SlipState } from './bet-slip.ts';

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

function isAboutOdd({ messageCode, messageParams }: SlipMessage, pickCode: number): boolean {
  return messageCode === CHANGED_ODD && Number(messageParams?.[4]) === pickCode;
}

/** Whether the odd is no longer as the operator says, because it has changed again since. */
export const isOutdated = (message: SlipMessage, { tips }: SlipMatch): boolean =>
  message.messageCode === CHANGED_ODD &&
  !tips.some(
    (tip) =>
      isAboutOdd(message, pickCodeOf(tip)) && Number(message.messageParams?.[3]) === tip.newOdd,
  );

/** For an accepted odd. Later the pick can get the same odd again, but then from another one. */
export function withoutChangeMessage(match: SlipMatch, pickCode: number): SlipMatch {
  const messages = match.messages?.filter((message) => !isAboutOdd(message, pickCode));
  return messages ? { ...match, messages } : match;
}
