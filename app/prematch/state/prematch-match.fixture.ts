import type { PrematchMatch } from '../../platform/offer/offer-records';

/** A football match before its kick-off. */
export const prematchMatch = (fields: Partial<PrematchMatch>): PrematchMatch => ({
  id: 7,
  matchCode: 1007,
  sport: 'S',
  feed: 'A',
  status: 0,
  tmstmp: 1,
  kickOffTime: 2e12,
  home: 'Partizan',
  away: 'Javor',
  leagueId: 1,
  leagueGroupId: 1,
  leagueToken: '1#0',
  leagueName: 'Superliga Srbije',
  leagueGroupToken: '1##0#',
  superMatch: false,
  betMap: null,
  odds: null,
  ...fields,
});
