import { randomInt } from 'node:crypto';
import { number } from '../../server/fields.ts';
import { type Play, Unplayable, winOf } from './play.ts';

/** What each runner pays. The chance to win is the lower, the more he pays. */
const pays = [2.6, 3.6, 5.2, 8.5, 14, 24];

/** Six dogs run, and the player backs the winner. */
export const race: Play = {
  page: 'race',
  facts: { pays },
  draw({ stake, choice }) {
    const runner = number(choice, 'runner');
    if (!pays[runner]) throw new Unplayable({ sr: 'Izaberite psa.', en: 'Choose a dog.' });
    const order = runIn();
    return {
      win: order[0] === runner ? winOf(stake, pays[runner]) : 0,
      outcome: { order },
      showMs: 6750,
    };
  },
};

/** The runners in the order in which they arrive. */
function runIn(): number[] {
  const left = pays.map((_, runner) => runner);
  const order: number[] = [];
  while (left.length > 0) {
    const chances = left.map((runner) => Math.round(1_000_000 / pays[runner]));
    let ball = randomInt(chances.reduce((sum, chance) => sum + chance, 0));
    const place = chances.findIndex((chance) => (ball -= chance) < 0);
    order.push(...left.splice(place, 1));
  }
  return order;
}
