import { randomInt } from 'node:crypto';
import { type Play, winOf } from './play.ts';

const rows = 6;
/** What the places below the pins pay, from left to right. A player gets back 96 of 100 in the long run. */
const pays = [6.6, 1.6, 0.7, 0.4, 0.7, 1.6, 6.6];

/** A ball falls through rows of pins, and goes left or right at each of them. */
export const drop: Play = {
  page: 'drop',
  facts: { pays },
  draw({ stake }) {
    /** 1 is a step to the right. */
    const steps = Array.from({ length: rows }, () => randomInt(2));
    const place = steps.reduce((sum, step) => sum + step, 0);
    return { win: winOf(stake, pays[place]), outcome: { steps }, showMs: 2800 };
  },
};
