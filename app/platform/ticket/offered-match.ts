import type { LiveMatchHeader } from '../live/live-records';
import type { PrematchMatch } from '../offer/offer-records';
import type { OfferedMatch } from './bet-slip';

/** What the slip keeps of a match of the offer or of the live feed. */
export function toOfferedMatch(match: PrematchMatch | LiveMatchHeader): OfferedMatch {
  const { matchCode, sport, home, away, leagueName, feed, kickOffTime } = match;
  const { leagueType, conditions, ticketPrintType } = match;
  return {
    code: matchCode,
    ...{ sport, home, away, leagueName, feed },
    // Some lists put a date in the place of the number.
    kickOffTime: Number(kickOffTime),
    ...{ leagueType, conditions, ticketPrintType },
  };
}
