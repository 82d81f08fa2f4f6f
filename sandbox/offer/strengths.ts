import { seededRandom } from '../server/random.ts';
import type { Competition } from './competitions.ts';
import type { Fixture } from './fixtures.ts';
import type { Strengths } from './outcomes.ts';

/** Falls from the first team of a competition to the last one; 0 for strangers. */
function strengthOf({ teams }: Competition, team: string): number {
  const place = teams.indexOf(team);
  return place < 0 ? 0 : 0.38 * (1 - (2 * place) / (teams.length - 1));
}

/** Both sides of a match compared; the same for the prematch and the live offer. */
export function strengthsOf({ competition, home, away, id, peculiarities }: Fixture): Strengths {
  const random = seededRandom(id);
  const lead = peculiarities?.lead ?? strengthOf(competition, home) - strengthOf(competition, away);
  return { lead: lead + (random() - 0.5) * 0.2, pace: 0.85 + random() * 0.3 };
}

/** How many markets a competition is offered with: the more people play it, the more there are. */
export function marketsOf({ id, sport, isTop, isYouth }: Competition): number {
  if (isTop || id <= 8 || sport === 'SF') return Infinity;
  return isYouth || id % 3 === 0 ? 10 : 30;
}
