import type { CasinoGame } from './casino-game.ts';

/** With this the player asks for a game. It travels in the browser's history, so it is plain data. */
export interface GameOpenRequest {
  casinoGame: CasinoGame;
  /** For fun, without money. */
  demo: boolean;
  imgUrl?: string;
}

/** A game that is ready to be shown. */
export interface GameStartState {
  url?: string;
  provider: string;
  /** The game's `type.value`. */
  gameType: string;
}

/** What the operator needs to know to start a game. */
export interface GameStartOrder {
  /** The `gid` of the game. */
  gid: number;
  /** For fun, without money. Visitors can do so, too. */
  demo: boolean;
  /** The table limit, for games that have some. */
  limitId?: string;
  /** Where the game sends the player who leaves it, when it is shown in a frame of the client. */
  frameReturnUrl: string;
  /** The same when it opens in a window of its own: the room of the lobby that the player comes from. */
  lobbyUrl: string;
}

export interface GameStart {
  /** Where the game runs. It must be another host than that of the client. */
  url: string;
  /** The game allows no frame. */
  opensOutside: boolean;
}

export const GameKickOutReason = {
  /** The session has ended. */
  userInfoNull: 'userInfoNull',
  registrationNotFinished: 'registrationNotFinished',
} as const;
export type GameKickOutReason = keyof typeof GameKickOutReason;
