import type { CasinoGame } from './casino-game.ts';
import type { LobbyInfo } from './lobby-info.ts';

export interface LobbyGame {
  casinoGame: CasinoGame;
}

export interface CasinoRoom {
  /** Names the room within its lobby, also in addresses. */
  code: string;
  /** The name for the player. */
  label: string;
  /** The room with the games of `GET /ovix/getRecommendedGames.json`. Visitors get those in `gameIds`. */
  recommendedRoom: boolean;
  /** The room has no button in the room bar. */
  isWidget: boolean;
  /** Not needed: rooms stand in the order of their list. */
  sortValue: number;
  /** Number of its picture, for the makers of virtual games. Other rooms have only their name. */
  imageId?: number;
  /** File ending with its dot. "" stands for ".jpeg". */
  imageFileType: string;
  /** `gid` of the room's games in order. */
  gameIds: number[];
}

export interface RoomTag {
  /** "PROVIDERS" groups the rooms of the game providers. */
  roomTag: string;
  roomTagLabel: string;
  casinoRooms: CasinoRoom[];
  /** The `code` of the lobby that has these rooms. */
  lobbyCode: string;
}

export interface Lobby extends LobbyInfo {
  casinoRooms: CasinoRoom[];
  /** Groups of rooms, such as the makers of the games. */
  roomTags: RoomTag[];
  /** All games of the lobby, each once. */
  lobbyCasinoGames: LobbyGame[];
}

/** The size of one tile in a home room. */
export interface GameSize {
  /** The place of its game, from 1. */
  index: number;
  /** So many usual tiles are as wide and as high. */
  size: number;
}

/** A row of games on the home view of the lobbies. */
export interface CasinoHomeRoom {
  /** The `code` of the room whose games it shows, or "myFavoriteGames" for those that the player has marked. */
  casinoRoomCode: string;
  /** Its heading. */
  label: string;
  /** The lobby of the room. Missing when it is the one that the player is in. */
  iLobby?: Lobby;
  /** The games stand in so many rows, which the player moves sideways together. */
  numberOfRows: number;
  /** 1 is the normal size. */
  thumbnailScaleFactor: number;
  /** The places of games that are drawn at double size, from 1. */
  enlargeGames: number[];
  /** Games that are drawn at other sizes. */
  gameSizes: GameSize[];
  /** Missing for all games of the room. */
  maxNumberOfGames?: number;
  /** The rooms of `iRoomTags`, such as the makers of the games, stand above it. */
  showRoomTags: boolean;
  iRoomTags: RoomTag[];
  /** The amounts of the operator's own jackpot stand above it, like those of EGT and Fazi with the next two. */
  showJackpot: boolean;
  showEgtJackpot: boolean;
  showFaziJackpot: boolean;
  /** On phones: who has won the operator's own jackpot, and with the next one that of EGT. */
  showJackpotWinners: boolean;
  showEgtJackpotWinners: boolean;
  /** A banner stands below it: one of `slotInLobby`, `liveInLobby` or `virtualInLobby`. */
  showInLobbyBanner: boolean;
}

export interface LobbyHomeRooms {
  casinoHomeRooms: CasinoHomeRoom[];
  /** The button that leads back to these rooms. */
  homeTabLabel: string;
}

/** The home rooms of each kind of lobby. A kind without them may be missing. */
export type HomeRoomsByLobby = Partial<Record<'classic' | 'live' | 'virtual', LobbyHomeRooms>>;
