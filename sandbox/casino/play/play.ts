/** What the operator draws for one round. Amounts are in hundredths. */
export interface Drawn {
  win: number;
  /** For the game, which shows it. */
  outcome: unknown;
}

/** One kind of game. `choice` is what the player has put his stake on, unchecked. */
export interface Play {
  /** Name of the page under sandbox/outside/games that draws the game. */
  page: string;
  /** What the page needs to know besides the game itself. */
  facts?: Record<string, unknown>;
  draw(stake: number, choice: unknown): Drawn;
}
