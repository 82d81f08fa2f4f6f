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
  /** One of the operator's top games, not the player's favourite. */
  favorite: boolean;
  newGame: boolean;
  inTournament: boolean;
  usedInJackpot: boolean;
  /** "vg" and "vgs" are virtual games. */
  type: { value: string };
  limits?: CasinoTableLimit[];
  selectedLimitId?: string;
}
