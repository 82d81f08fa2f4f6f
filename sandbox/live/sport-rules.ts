/** Football and similar sports. */
export interface Halves {
  halfMinutes: number;
  secondsPerMinute: number;
  pause: number;
  /** Statistic key → chance that it happens in a minute. */
  chances: Record<string, number>;
  /** Odds close for a moment after each goal. */
  goalsCloseOdds?: true;
}

export interface Periods {
  periods: number;
  periodSeconds: number;
  pause: number;
  middlePause: number;
  attackSeconds: number;
  /** How many times longer the play takes than the clock shows. */
  stoppages: number;
  /** Points → chance that an attack brings them. */
  chances: Record<number, number>;
  withoutClock?: true;
  /** The length of an extra time. Without it, a tied match ends as a draw. */
  extraSeconds?: number;
}

/** Sports with sets, maps or frames. Their points are those for which the odds are made. */
export interface Sets {
  /** How long it takes until one side scores. */
  turnSeconds: number;
  frames?: true;
}

export const halves: Record<string, Halves> = {
  S: {
    halfMinutes: 45,
    secondsPerMinute: 62,
    pause: 900,
    chances: {
      CURRENT_SCORE: 0.03,
      FULLTIME_CORNERS: 0.105,
      FULLTIME_YC: 0.046,
      FULLTIME_RC: 0.002,
      FULLTIME_PENALTY: 0.003,
    },
    goalsCloseOdds: true,
  },
  HB: { halfMinutes: 30, secondsPerMinute: 70, pause: 600, chances: { CURRENT_SCORE: 0.98 } },
  ES: { halfMinutes: 6, secondsPerMinute: 60, pause: 60, chances: { CURRENT_SCORE: 0.4 } },
  VS: { halfMinutes: 45, secondsPerMinute: 8, pause: 20, chances: { CURRENT_SCORE: 0.03 } },
};

export const periods: Record<string, Periods> = {
  B: {
    periods: 4,
    periodSeconds: 600,
    pause: 120,
    middlePause: 900,
    attackSeconds: 20,
    stoppages: 1.7,
    chances: { 1: 0.108, 2: 0.433, 3: 0.13 },
    extraSeconds: 300,
  },
  H: {
    periods: 3,
    periodSeconds: 1200,
    pause: 1020,
    middlePause: 1020,
    attackSeconds: 30,
    stoppages: 1.2,
    chances: { 1: 0.0483 },
  },
  BB: {
    periods: 9,
    periodSeconds: 1080,
    pause: 60,
    middlePause: 60,
    attackSeconds: 120,
    stoppages: 1,
    chances: { 1: 0.071, 2: 0.02 },
    extraSeconds: 1080,
    withoutClock: true,
  },
};

export const sets: Record<string, Sets> = {
  V: { turnSeconds: 36 },
  BV: { turnSeconds: 32 },
  TT: { turnSeconds: 18 },
  SN: { turnSeconds: 170, frames: true },
  CS: { turnSeconds: 95 },
  LL: { turnSeconds: 54 },
};
