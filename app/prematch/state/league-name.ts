import type { PrematchMatch } from '../../platform/offer/offer-records';

/** The name of a league without its country, which the flag shows. */
export function toLeagueName({ leagueShort, leagueName }: PrematchMatch): string {
  return leagueShort?.trim() || leagueName;
}
