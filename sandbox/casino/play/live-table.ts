import { setTimeout } from 'node:timers/promises';
import { toAmount, toHundredths } from '../../account/balances.ts';
import { list, number, text } from '../../server/fields.ts';
import { type Play, Unplayable, winOf } from './play.ts';

const turnMs = 32_000;
/** Bets are taken until the turn is played. */
const betsMs = 20_000;
/** The bets of a turn may arrive a little late. Only after that its result is drawn. */
const graceMs = 3000;
const showMs = 5000;

interface Table<Result> {
  page: string;
  draw(): Result;
  /** Name of a field → how many times the stake comes back from it. */
  fields: Map<string, (result: Result) => number>;
  /** What its page needs to know besides the times of a turn. */
  facts?: Record<string, unknown>;
}

/** A live table, which plays one turn after the other by itself, with the same result for everybody. */
export function liveTable<Result>({ page, draw, fields, facts }: Table<Result>): Play {
  /** The result of each turn, drawn when somebody first asks for it after the bets are closed. */
  const results = new Map<number, Result>();
  const resultOf = (turn: number): Result => {
    const result = results.get(turn) ?? draw();
    results.set(turn, result);
    results.delete(turn - 200);
    return result;
  };
  /** For each turn whose bets wait for its result, the moment at which they all get it. */
  const draws = new Map<number, Promise<void>>();

  return {
    page,
    facts: { turnMs, betsMs, showMs, ...facts },
    waits({ choice, now }) {
      const turn = number(choice, 'turn');
      const sinceClosing = now - turn * turnMs - betsMs;
      if (!Number.isInteger(turn) || sinceClosing < 0 || sinceClosing >= graceMs) {
        throw new Unplayable({
          sr: 'Ulozi za ovu rundu su zatvoreni.',
          en: 'The bets for this turn are closed.',
        });
      }
      // A timer may end a part of a millisecond early.
      const drawn =
        draws.get(turn) ??
        setTimeout(graceMs - sinceClosing + 1).then(() => void draws.delete(turn));
      draws.set(turn, drawn);
      return drawn;
    },
    draw({ stake, choice, limit }) {
      const bets = list(choice, 'bets').map((bet) => ({
        timesOf: fields.get(text(bet, 'field')),
        stake: toHundredths(number(bet, 'stake')),
      }));
      const sum = bets.reduce((total, bet) => total + bet.stake, 0);
      const isWhole = sum === stake && bets.every((bet) => bet.timesOf && bet.stake > 0);
      if (!isWhole) {
        throw new Unplayable({ sr: 'Ovaj ulog nije moguć.', en: 'Not a possible bet.' });
      }
      if (limit && (toAmount(stake) < limit.limitMin || toAmount(stake) > limit.limitMax)) {
        throw new Unplayable({
          sr: `Za ovim stolom ulog je od ${limit.limitMin} do ${limit.limitMax}.`,
          en: `This table takes bets from ${limit.limitMin} to ${limit.limitMax}.`,
        });
      }
      const result = resultOf(number(choice, 'turn'));
      const win = bets.reduce(
        (total, { timesOf, stake: part }) => total + winOf(part, timesOf?.(result) ?? 0),
        0,
      );
      return { win, outcome: { result }, showMs };
    },
    state(now) {
      const turn = Math.floor(now / turnMs);
      const elapsedMs = now - turn * turnMs;
      const isDrawn = elapsedMs >= betsMs + graceMs && !draws.has(turn);
      const last = isDrawn ? turn : turn - 1;
      return {
        turn,
        elapsedMs,
        results: Array.from({ length: 10 }, (_, back) => resultOf(last - back)),
      };
    },
  };
}
