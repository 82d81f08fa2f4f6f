/*
 * Sets up a live table whose ball falls on 0 to 36, with a paying rule for each field that can be
 * bet on.
 */
import { randomInt } from 'node:crypto';
import { liveTable } from './live-table.ts';

const reds = [1, 3, 5, 7, 9, 12, 14, 16, 18, 19, 21, 23, 25, 27, 30, 32, 34, 36];

/**
 * The times include the stake. On 0 only the field "0" pays, hence the checks for `ball > 0`.
 */
const pays = (times: number, wins: (ball: number) => boolean) => (ball: number) =>
  wins(ball) ? times : 0;

const fields = new Map([
  ['red', pays(2, (ball) => reds.includes(ball))],
  ['black', pays(2, (ball) => ball > 0 && !reds.includes(ball))],
  ['even', pays(2, (ball) => ball > 0 && ball % 2 === 0)],
  ['odd', pays(2, (ball) => ball % 2 === 1)],
  ['low', pays(2, (ball) => ball >= 1 && ball <= 18)],
  ['high', pays(2, (ball) => ball >= 19)],
]);
for (let place = 0; place <= 36; place++) {
  fields.set(
    String(place),
    pays(36, (ball) => ball === place),
  );
}

export const roulette = liveTable({ page: 'roulette', draw: () => randomInt(37), fields });
