import { playedId } from './companions.ts';
import { seededRandom } from '../server/random.ts';
import type { Competition } from './competitions.ts';
import type { Fixture } from './fixtures.ts';
import type { Strengths } from './outcomes.ts';

/**
 * The first team of a competition is the strongest, the last one the weakest. A
 * team from elsewhere has 0.
 */
function strengthOf({ teams }: Competition, team: string): number {
  const place = teams.indexOf(team);
  return place < 0 ? 0 : 0.38 * (1 - (2 * place) / (teams.length - 1));
}

/** Compares both sides of a match. Prematch and live offer use the same strengths. */
export function strengthsOf({ competition, home, away, id, peculiarities }: Fixture): Strengths {
  // A bonus tip is the same match. The id itself draws the play, whose first goals would else depend on the strengths.
  const random = seededRandom(-playedId(id));
  const lead = peculiarities?.lead ?? strengthOf(competition, home) - strengthOf(competition, away);
  return { lead: lead + (random() - 0.5) * 0.2, pace: 0.85 + random() * 0.3 };
}

/** How likely the home side wins a point, a set or a duel. `edge` says how much its lead counts there. */
export const homeShareOf = (edge: number, lead: number): number => 1 / (1 + Math.exp(-edge * lead));

/** How many markets a competition has. Popular competitions have more. */
export function marketsOf({ id, sport, isTop, isYouth }: Competition): number {
  if (isTop || id <= 8 || sport === 'SF') return Infinity;
  return isYouth || id % 3 === 0 ? 10 : 30;
}
