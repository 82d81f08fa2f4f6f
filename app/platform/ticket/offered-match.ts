import type { LiveMatchHeader } from '../live/live-records';
import type { PrematchMatch } from '../offer/offer-records';
import type { OfferedMatch } from './bet-slip';

/** The fields of a prematch or live match that the slip needs. */
export function toOfferedMatch(match: PrematchMatch | LiveMatchHeader): OfferedMatch {
  const { matchCode, sport, home, away, leagueName, feed, kickOffTime } = match;
  const { leagueType, conditions, ticketPrintType } = match;
  return {
    code: matchCode,
    sport,
    home,
    away,
    leagueName,
    feed,
    // Some lists contain a date instead of a number.
    kickOffTime: Number(kickOffTime),
    leagueType,
    conditions,
    ticketPrintType,
    mainMatchCode: 'mainMatchCode' in match ? match.mainMatchCode : undefined,
  };
}
