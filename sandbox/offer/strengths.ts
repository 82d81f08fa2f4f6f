import type { Competition } from './competitions.ts';

/** Falls from the first team of a competition to the last one; 0 for strangers. */
export function strengthOf({ teams }: Competition, team: string): number {
  const place = teams.indexOf(team);
  return place < 0 ? 0 : 0.38 * (1 - (2 * place) / (teams.length - 1));
}

/** How many markets a competition is offered with: the more people play it, the more there are. */
export function marketsOf({ id, sport, isTop, isYouth }: Competition): number {
  if (isTop || id <= 8 || sport === 'SF') return Infinity;
  return isYouth || id % 3 === 0 ? 10 : 30;
}
