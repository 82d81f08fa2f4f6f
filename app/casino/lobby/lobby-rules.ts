import type { StoriesSettings } from '../../platform/base/configuration/global-config';
import type { LobbyImplementation } from '../../platform/casino/lobby-info';

/** What differs between the kinds of lobbies. */
export interface LobbyRules {
  homeRooms:
    | 'getCasinoHomeRoomsConfiguration'
    | 'getLiveCasinoHomeRoomsConfiguration'
    | 'getVirtualLobbyHomeRoomsConfiguration';
  /** Whose banners stand on top. */
  banner: 'classic' | 'live' | 'virtual';
  /** Whose stories come in place of the banner, if the operator has some. */
  stories: keyof StoriesSettings['widgets'];
  /** On the desktop, the makers of the games stand above the home rooms. */
  hasTagRows: boolean;
  /** Home rooms without a game are left out. */
  hidesEmptyHomeRooms: boolean;
  /** On the phone, the winners of the jackpots stand below the games of a home room. */
  hasWinnersBelow: boolean;
  /** Games without a picture, or made for another device, are left out of the rooms. */
  filtersGames: boolean;
  /** The rooms of a tag are shown as large pictures. */
  hasPictureTags: boolean;
  /** The usual look of the first home rooms, whose places are grey until the operator has sent them. */
  waiting: 'large' | 'two-rows';
}

const classic: LobbyRules = {
  homeRooms: 'getCasinoHomeRoomsConfiguration',
  banner: 'classic',
  stories: 'CASINO_SLOT',
  hasTagRows: true,
  hidesEmptyHomeRooms: false,
  hasWinnersBelow: false,
  filtersGames: true,
  hasPictureTags: false,
  waiting: 'two-rows',
};

const live: LobbyRules = {
  homeRooms: 'getLiveCasinoHomeRoomsConfiguration',
  banner: 'live',
  stories: 'CASINO_LIVE',
  hasTagRows: false,
  hidesEmptyHomeRooms: true,
  hasWinnersBelow: true,
  filtersGames: false,
  hasPictureTags: false,
  waiting: 'large',
};

export const lobbyRules: Record<LobbyImplementation, LobbyRules> = {
  classic,
  live,
  virtual: {
    ...live,
    homeRooms: 'getVirtualLobbyHomeRoomsConfiguration',
    banner: 'virtual',
    stories: 'VIRTUAL',
    hasPictureTags: true,
  },
  unified: classic,
};
