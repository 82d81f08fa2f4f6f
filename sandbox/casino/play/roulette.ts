import { randomInt } from 'node:crypto';
import { list, number, text } from '../../server/fields.ts';
import { type Play, Unplayable } from './play.ts';

const turnMs = 32_000;
/** Bets are taken until the ball rolls. */
const betsMs = 20_000;
/** The bets of a turn may arrive a little late. Only after that the ball falls. */
const graceMs = 3000;
const rollMs = 5000;

const reds = [1, 3, 5, 7, 9, 12, 14, 16, 18, 19, 21, 23, 25, 27, 30, 32, 34, 36];

/** Name of a field → whether a number wins on it, and how often it pays the stake. */
const fields = new Map<string, { wins: (ball: number) => boolean; pays: number }>([
  ['red', { wins: (ball) => reds.includes(ball), pays: 2 }],
  ['black', { wins: (ball) => ball > 0 && !reds.includes(ball), pays: 2 }],
  ['even', { wins: (ball) => ball > 0 && ball % 2 === 0, pays: 2 }],
  ['odd', { wins: (ball) => ball % 2 === 1, pays: 2 }],
  ['low', { wins: (ball) => ball >= 1 && ball <= 18, pays: 2 }],
  ['high', { wins: (ball) => ball >= 19, pays: 2 }],
]);
for (let place = 0; place <= 36; place++) {
  fields.set(String(place), { wins: (ball) => ball === place, pays: 36 });
}

/** The ball of each turn, drawn when somebody first asks for it after the bets are closed. */
const balls = new Map<number, number>();

function ballOf(turn: number): number {
  const ball = balls.get(turn) ?? randomInt(37);
  balls.set(turn, ball);
  balls.delete(turn - 200);
  return ball;
}

/** A live table, which turns by itself and has the same number for everybody. */
export const roulette: Play = {
  page: 'roulette',
  facts: { turnMs, betsMs, rollMs },
  waits({ choice, now }) {
    const turn = number(choice, 'turn');
    const sinceClosing = now - turn * turnMs - betsMs;
    if (!Number.isInteger(turn) || sinceClosing < 0 || sinceClosing >= graceMs) {
      throw new Unplayable({
        sr: 'Ulozi za ovo okretanje su zatvoreni.',
        en: 'The bets for this turn are closed.',
      });
    }
    return graceMs - sinceClosing;
  },
  draw({ stake, choice, limit }) {
    const bets = list(choice, 'bets').map((bet) => ({
      field: fields.get(text(bet, 'field')),
      stake: Math.round(number(bet, 'stake') * 100),
    }));
    const sum = bets.reduce((total, bet) => total + bet.stake, 0);
    const isWhole = sum === stake && bets.every((bet) => bet.field && bet.stake > 0);
    if (!isWhole) throw new Unplayable({ sr: 'Ovaj ulog nije moguć.', en: 'Not a possible bet.' });
    if (limit && (stake < limit.limitMin * 100 || stake > limit.limitMax * 100)) {
      throw new Unplayable({
        sr: `Za ovim stolom ulog je od ${limit.limitMin} do ${limit.limitMax}.`,
        en: `This table takes bets from ${limit.limitMin} to ${limit.limitMax}.`,
      });
    }
    const ball = ballOf(number(choice, 'turn'));
    const win = bets.reduce(
      (total, { field, stake: part }) => total + (field?.wins(ball) ? part * field.pays : 0),
      0,
    );
    return { win, outcome: { ball }, showMs: rollMs };
  },
  state(now) {
    const turn = Math.floor(now / turnMs);
    const elapsedMs = now - turn * turnMs;
    const last = elapsedMs < betsMs + graceMs ? turn - 1 : turn;
    return {
      turn,
      elapsedMs,
      balls: Array.from({ length: 10 }, (_, back) => ballOf(last - back)),
    };
  },
};
