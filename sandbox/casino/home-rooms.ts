import type { CasinoHomeRoom, Lobby, LobbyHomeRooms } from '../../app/platform/casino/lobby.ts';
import type { LobbyImplementation } from '../../app/platform/casino/lobby-info.ts';
import { inLanguage, type Localised } from '../server/localised.ts';
import type { Operator } from '../operator.ts';
import { games, type GameData } from './games.ts';
import { findLobby } from './lobbies.ts';

interface RoomData {
  code: string;
  label: Localised;
  has: (game: GameData['game']) => boolean;
}

const isTable = (game: GameData['game']) => game.provider === 'OAKSTUDIO';

const rooms: Record<'classic' | 'live' | 'virtual', RoomData[]> = {
  classic: [
    {
      code: 'top',
      label: { sr: 'Najpopularnije igre', en: 'Top games' },
      has: (game) => game.favorite,
    },
    { code: 'new', label: { sr: 'Nove igre', en: 'New games' }, has: (game) => game.newGame },
    {
      code: 'jackpots',
      label: { sr: 'Džekpotovi', en: 'Jackpots' },
      has: (game) => game.usedInJackpot,
    },
  ],
  live: [{ code: 'tables', label: { sr: 'Stolovi', en: 'Tables' }, has: isTable }],
  virtual: [
    {
      code: 'crash',
      label: { sr: 'Brze igre', en: 'Quick games' },
      has: (game) => game.provider === 'REDCOMET',
    },
  ],
};

export function homeRoomsDomain({ api }: Operator): void {
  api.get('/ovix/lobby-home-rooms.json', ({ language }) => ({
    classic: homeRooms('classic', language),
    live: homeRooms('live', language),
    virtual: homeRooms('virtual', language),
  }));
}

function homeRooms(kind: keyof typeof rooms, language: string): LobbyHomeRooms {
  return {
    homeTabLabel: inLanguage({ sr: 'Početna', en: 'Lobby' }, language),
    casinoHomeRooms: rooms[kind].map((room) => homeRoom(kind, room, language)),
  };
}

function homeRoom(
  implementation: LobbyImplementation,
  { code, label, has }: RoomData,
  language: string,
): CasinoHomeRoom {
  const lobbyCasinoGames = games
    .filter(({ game }) => has(game))
    .map(({ game }) => ({ casinoGame: game }));
  const iLobby: Lobby = {
    ...findLobby(implementation, language),
    casinoRooms: [],
    roomTags: [],
    lobbyCasinoGames,
  };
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
