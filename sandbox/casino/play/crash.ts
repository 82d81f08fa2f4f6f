import { randomInt } from 'node:crypto';
import { number } from '../../server/fields.ts';
import { type Play, Unplayable, winOf } from './play.ts';

const lowest = 1.1;
const highest = 100;
/** The plane climbs by a hundredth in so many milliseconds at first, and then ever faster. */
const climbMs = 45;

/**
 * A plane climbs until it flies off. The player says before the start at which height he gets out, so stake and
 * win are decided together. He gets back 96 of 100 in the long run, whatever he chooses.
 */
export const crash: Play = {
  page: 'crash',
  draw({ stake, choice }) {
    const target = Math.round(number(choice, 'target') * 100) / 100;
    if (target < lowest || target > highest) {
      throw new Unplayable({
        sr: 'Izađite između 1,10 i 100,00.',
        en: 'Get out between 1.10 and 100.00.',
      });
    }
    const height = Math.min(0.96 / (1 - randomInt(1_000_000) / 1_000_000), 1000);
    const end = Math.max(1, Math.floor(height * 100) / 100);
    return {
      win: end >= target ? winOf(stake, target) : 0,
      outcome: { end },
      showMs: Math.round(100 * climbMs * Math.log(end)),
    };
  },
};
