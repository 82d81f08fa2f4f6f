import type { CasinoTableLimit } from '../../../app/platform/casino/casino-game.ts';
import type { Localised } from '../../server/localised.ts';

/** What the operator draws for one round. Amounts are in hundredths. */
export interface Drawn {
  win: number;
  /** For the game, which shows it. */
  outcome: unknown;
  /** For so many milliseconds the game draws the round, before the player sees how it has ended. */
  showMs: number;
}

/** Thrown for a round that is not played. The player reads the text in the game. */
export class Unplayable extends Error {
  readonly text: Localised;

  constructor(text: Localised) {
    super(text['en']);
    this.text = text;
  }
}

export interface Round {
  /** In hundredths. */
  stake: number;
  /** What the player has put his stake on, unchecked. */
  choice: unknown;
  now: number;
  /** Of a live table. */
  limit?: CasinoTableLimit;
}

/**
 * What a stake wins that is paid so many times. Less than a hundredth is not paid: rounded up, the smallest stakes
 * would bring back more than they cost.
 */
export const winOf = (stake: number, times: number): number =>
  Math.floor((stake * Math.round(times * 100)) / 100);

/** One kind of game. */
export interface Play {
  /** Name of the files under sandbox/outside/games that draw the game: its scene, its look and its script. */
  page: string;
  /** What the page needs to know besides the game itself. */
  facts?: Record<string, unknown>;
  /**
   * For games in which all players get the same result: ends when it may be drawn, and fails for a round that came too
   * late. It ends for all rounds at the same moment, so that each is settled before anybody can act on the result: else
   * a player could log out, and his lost bet would be refused.
   *
   * Check again afterwards what was checked before: meanwhile the player may have played elsewhere, begun a break,
   * lowered a limit or logged out.
   */
  waits?(round: Round): Promise<void>;
  draw(round: Round): Drawn;
  /** Games that run by themselves tell here how far they are. */
  state?(now: number): unknown;
}
