import type { CasinoHomeRoom, LobbyHomeRooms } from '../../app/platform/casino/lobby.ts';
import type { LobbyImplementation } from '../../app/platform/casino/lobby-info.ts';
import { inLanguage } from '../server/localised.ts';
import type { Operator } from '../operator.ts';
import { findLobby } from './lobbies.ts';
import { buildLobby, type RoomData, roomsOf } from './rooms.ts';

export function homeRoomsDomain({ api }: Operator): void {
  api.get('/ovix/lobby-home-rooms.json', ({ language }) => ({
    classic: homeRooms('classic', language),
    live: homeRooms('live', language),
    virtual: homeRooms('virtual', language),
  }));
}

function homeRooms(kind: 'classic' | 'live' | 'virtual', language: string): LobbyHomeRooms {
  return {
    homeTabLabel: inLanguage({ sr: 'Početna', en: 'Lobby' }, language),
    casinoHomeRooms: roomsOf[kind].map((room) => homeRoom(kind, room, language)),
  };
}

function homeRoom(
  implementation: LobbyImplementation,
  { code, label }: RoomData,
  language: string,
): CasinoHomeRoom {
  const iLobby = buildLobby(findLobby(implementation, language).code, language);
  return {
    casinoRoomCode: code,
    label: inLanguage(label, language),
    iLobby,
    numberOfRows: 1,
    thumbnailScaleFactor: 1,
    enlargeGames: [],
    gameSizes: [],
    showRoomTags: false,
    iRoomTags: [],
    showJackpot: false,
    showEgtJackpot: false,
    showFaziJackpot: false,
    showJackpotWinners: false,
    showEgtJackpotWinners: false,
    showInLobbyBanner: false,
  };
}
