import type { CasinoGame } from './casino-game.ts';
import type { LobbyInfo } from './lobby-info.ts';

export interface LobbyGame {
  casinoGame: CasinoGame;
}

export interface CasinoRoom {
  code: string;
  /** The name for the player. */
  label: string;
  /** The room with the games of `GET /ovix/getRecommendedGames.json`. Visitors get those in `gameIds`. */
  recommendedRoom: boolean;
  /** The room has no button in the room bar. */
  isWidget: boolean;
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
  lobbyCode: string;
}

export interface Lobby extends LobbyInfo {
  casinoRooms: CasinoRoom[];
  /** Groups of rooms, such as the makers of the games. */
  roomTags: RoomTag[];
  /** All games of the lobby, each once. */
  lobbyCasinoGames: LobbyGame[];
}

/** A row of games on the home view of the lobbies. */
export interface CasinoHomeRoom {
  casinoRoomCode: string;
  label: string;
  iLobby?: Lobby;
  numberOfRows: number;
  /** 1 is the normal size. */
  thumbnailScaleFactor: number;
  /** Positions from 1. */
  enlargeGames: number[];
  maxNumberOfGames?: number;
  showRoomTags: boolean;
  iRoomTags: RoomTag[];
  showJackpot: boolean;
  showEgtJackpot: boolean;
  showFaziJackpot: boolean;
  showJackpotWinners: boolean;
  showEgtJackpotWinners: boolean;
  showInLobbyBanner: boolean;
}

export interface LobbyHomeRooms {
  casinoHomeRooms: CasinoHomeRoom[];
  homeTabLabel: string;
}

/** The home rooms of each kind of lobby. A kind without them may be missing. */
export type HomeRoomsByLobby = Partial<Record<'classic' | 'live' | 'virtual', LobbyHomeRooms>>;
