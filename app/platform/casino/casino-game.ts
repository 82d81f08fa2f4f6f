export interface CasinoTableLimit {
  /** The `limitId` with which the game starts. */
  limitID: string;
  limitName: string;
  /** The lowest and the highest stake. */
  limitMin: number;
  limitMax: number;
  /** Not needed. */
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
  /** This and the next two put a sign on the picture of the game. */
  newGame: boolean;
  inTournament: boolean;
  usedInJackpot: boolean;
  /** "vg" and "vgs" are virtual games, "vgs" only for phones. Any other text is right for all others. */
  type: { value: string };
  /** Written by the client: the limits of a live table, from `GET /ovix/table-limits.json`. */
  limits?: CasinoTableLimit[];
  /** Written by the client: the limit that the player has chosen. */
  selectedLimitId?: string;
}

/** Providers number their games by themselves, so only both together name a game. */
export const gameKey = ({ gameId, provider }: Pick<CasinoGame, 'gameId' | 'provider'>): string =>
  `${gameId}#${provider}`;

/** `gameKey` → game. */
export type CasinoGamesMap = Map<string, CasinoGame>;
