import type { Competition } from './competitions.ts';

/** From the strongest team of a competition to its weakest one. */
export function strengthOf({ teams }: Competition, team: string): number {
  return 0.38 * (1 - (2 * teams.indexOf(team)) / (teams.length - 1));
}

/** How many markets a competition is offered with: the more people play it, the more there are. */
export function marketsOf({ id, isTop, isYouth }: Competition): number {
  if (isTop || id <= 8) return Infinity;
  return isYouth || id % 3 === 0 ? 11 : 31;
}
