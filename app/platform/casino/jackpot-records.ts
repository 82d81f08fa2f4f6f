/** Levels of the operator's own jackpot, the highest first. */
export const jackpotLevels = ['GOLD', 'SILVER', 'BRONZE'] as const;
export type JackpotLevel = (typeof jackpotLevels)[number];

export const JackpotType = { CASINO: 'CASINO' } as const;

/** Amounts are in currency units. */
export interface CasinoJackpot {
  key: JackpotLevel;
  data: { amount: number };
}

/** Level → its amount. In an event it also has the amount of the level that the event is about. */
export type CasinoJackpotMap = Map<JackpotLevel, CasinoJackpot> & { amount?: number };

export interface JackpotEvent {
  type: keyof typeof JackpotType;
  key: JackpotLevel;
  data: CasinoJackpotMap;
}

export interface JackpotWinner {
  /** May be empty. */
  firstname: string;
  /** Milliseconds. */
  winningDate: number;
  /** The amount that he has won. */
  nextValue: number;
  /** The operator's number of the level. */
  jackpotConfigId: number;
}

export interface JackpotWinEvent {
  type: keyof typeof JackpotType;
  key: JackpotLevel;
  /** The player himself has won. All others get the same message with false. */
  winningYou: boolean;
  /** Without it, the winner is not congratulated. */
  data?: { amount: number };
  showWin?: boolean;
}

export const egtLevels = ['I', 'II', 'III', 'IV'] as const;
export type EgtLevel = (typeof egtLevels)[number];

/** In hundredths; null for a level without a value. */
export type EgtJackpotData = Record<`currentLevel${EgtLevel}`, number | null> & {
  currency: string;
};

/** Amounts as the provider writes them. */
export interface EgtLevelWinners {
  /** Milliseconds since the epoch. */
  lastWinDate: number;
  lastWin: string;
  largestWinDate: number;
  /** The largest win. */
  largestWinner: string;
  currency: string;
}

export interface FaziJackpot {
  /** Name of the level, such as "Gold". */
  JackpotType: string;
  /** Its amount. */
  JackpotValue: number;
}

/** All jackpots at one moment, as the operator sends them. Systems that are switched off are missing. */
export interface JackpotState {
  /** The operator's own one. */
  casino?: Record<JackpotLevel, number>;
  egt?: { amounts: EgtJackpotData; winners: Record<EgtLevel, EgtLevelWinners> };
  fazi?: FaziJackpot[];
}
