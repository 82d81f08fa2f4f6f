export interface CasinoTableLimit {
  limitID: string;
  limitName: string;
  limitMin: number;
  limitMax: number;
  dealerName: string;
}

export interface CasinoGame {
  gid: number;
  gameId: string;
  provider: string;
  gameName: string;
  demoAvailable: boolean;
  /** True for the operator's top games. It has nothing to do with the player's favourites. */
  favorite: boolean;
  newGame: boolean;
  inTournament: boolean;
  usedInJackpot: boolean;
  /** "vg" and "vgs" are virtual games. */
  type: { value: string };
  limits?: CasinoTableLimit[];
  selectedLimitId?: string;
}
