/** What the operator draws for one round. Amounts are in hundredths. */
export interface Drawn {
  win: number;
  /** For the game, which shows it. */
  outcome: unknown;
}

/** One kind of game. `choice` is what the player has put his stake on, unchecked. */
export interface Play {
  /** Folder under sandbox/outside/games with the page that draws the game. */
  page: string;
  draw(stake: number, choice: unknown): Drawn;
}
