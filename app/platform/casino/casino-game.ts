export interface CasinoTableLimit {
  limitID: string;
  limitName: string;
  limitMin: number;
  limitMax: number;
  dealerName: string;
}

export interface CasinoGame {
  /** The operator's own number of the game, which no other game has. */
  gid: number;
  /** The provider's number of the game. Another provider may have the same one. */
  gameId: string;
  /** Code of the provider. */
  provider: string;
  gameName: string;
  /** Visitors can play it for fun. */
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

/** Providers number their games by themselves, so only both together name a game. */
export const gameKey = ({ gameId, provider }: Pick<CasinoGame, 'gameId' | 'provider'>): string =>
  `${gameId}#${provider}`;

/** `gameKey` → game. */
export type CasinoGamesMap = Map<string, CasinoGame>;
