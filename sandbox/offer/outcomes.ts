export interface Score {
  home: number;
  away: number;
}

/** One way in which a match can end. */
export interface Outcome {
  /** Goals, points or sets, whatever decides the match. */
  whole: Score;
  /** The first half or period; in sports with sets the points of the first set. */
  first: Score;
  second: Score;
  /** Points of all sets; elsewhere the same as `whole`. */
  points: Score;
  /** Points of the set that was being played when the forecast was made. */
  current?: Score;
}

/** What can be counted in a match. The markets of football know more than the goals. */
export type Counted = 'whole' | 'halves' | 'corners' | 'cards';

/** During a match also what is still to come: the rest of it, the next goal, the set being played. */
export type LiveCounted = Counted | 'rest' | 'next' | 'part';

/** Ways in which something can end, and how likely each one is. */
export interface Forecast {
  outcomes: readonly Outcome[];
  chances: readonly number[];
}

/** How far a match has come. */
export interface Progress {
  /** Shares of the first half or period, and of what follows it, that are still to be played. */
  left: { first: number; second: number };
  whole: Score;
  first: Score;
  corners: Score;
  cards: Score;
  /** Points of the sets so far; the last one is being played. */
  sets: Score[];
}

export interface Strengths {
  /** Advantage of the home side: 0 between equals, about 1 for a clear favourite. */
  lead: number;
  /** How much is scored in this match compared with others of its sport; around 1. */
  pace: number;
}

/** How a sport is scored, as far as its odds need it. */
export type Scoring =
  | { kind: 'goals'; goals: number; firstShare: number; homeBonus: number }
  | { kind: 'points'; points: number; spread: number; deviation: number; draws?: true }
  | { kind: 'sets'; setsToWin: number; points: number; lead: number; onesided: number }
  | { kind: 'duel'; draws: number }
  /** A single player: what he does stands on the home side, his fouls on the other one. */
  | { kind: 'player'; goals: number; shots: number; fouls: number; cards: number };
