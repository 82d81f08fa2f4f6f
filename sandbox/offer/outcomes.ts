export interface Score {
  home: number;
  away: number;
}

/** One possible result of a match. */
export interface Outcome {
  /** What decides the match: goals, points or sets. */
  whole: Score;
  /** Score of the first half or period. In sports with sets, the points of the first set. */
  first: Score;
  second: Score;
  /** Points of all sets together. In other sports the same as `whole`. */
  points: Score;
  /** Points of the set that was being played when the chances were calculated. */
  current?: Score;
}

/** What can be counted in a match. Only football has markets for more than the score. */
export type Counted = 'whole' | 'halves' | 'corners' | 'cards';

/** For live bets also what is still to come: the rest of the match, the next goal, or the current set. */
export type LiveCounted = Counted | 'rest' | 'next' | 'part';

/** Possible results, and the chance of each one. */
export interface Forecast {
  outcomes: readonly Outcome[];
  chances: readonly number[];
}

/** How far a match has come. */
export interface Progress {
  /**
   * Parts that are still to be played, from 0 to 1: of the first half or period,
   * and of the time after it.
   */
  left: { first: number; second: number };
  whole: Score;
  first: Score;
  corners: Score;
  cards: Score;
  /** Points of each set so far. The last one is still being played. */
  sets: Score[];
}

export interface Strengths {
  /** Advantage of the home side: 0 when both are equal, about 1 for a clear favourite. */
  lead: number;
  /** How much is scored in this match, compared with others of the sport. The average is 1. */
  pace: number;
}

/** Sports with sets, maps or frames. A side wins one when it reaches the points with the required lead. */
export interface SetScoring {
  kind: 'sets';
  setsToWin: number;
  points: number;
  /** Of a deciding set, when it needs fewer. */
  lastPoints?: number;
  lead: number;
  /** How much the lead of the stronger side counts in each point. */
  edge: number;
  /** What one visit can bring, when that is more than a point. */
  steps?: number[];
  /** How much likelier the side wins that serves. */
  serve?: number;
}

/** How a sport is scored, as far as the odds need it. */
export type Scoring =
  | SetScoring
  | { kind: 'goals'; goals: number; firstShare: number; homeBonus: number }
  | {
      kind: 'points';
      points: number;
      /** The part of them that falls in the first half. */
      firstShare: number;
      /** How much the points of a side vary: their variance, divided by their average. */
      variance: number;
      draws?: true;
      /** As in sports with sets. */
      edge: number;
    }
  | { kind: 'duel'; draws: number }
  /** A single player. What he does counts for the home side, his fouls for the other. */
  | { kind: 'player'; goals: number; shots: number; fouls: number; cards: number };
