/** Odds close this long before the kick-off, so that nobody bets on a match that has begun. */
const CLOSED_BEFORE_KICK_OFF_MS = 60_000;

/** The first moment at which it is too late for a bet on what happens in this match from its beginning. */
export function closingBefore(kickOffTime: number): number {
  return kickOffTime - CLOSED_BEFORE_KICK_OFF_MS + 1;
}

export function isClosedForKickOff(kickOffTime: number, now: number): boolean {
  return now >= closingBefore(kickOffTime);
}
