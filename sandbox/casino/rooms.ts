import type { CasinoRoom, Lobby, RoomTag } from '../../app/platform/casino/lobby.ts';
import type { LobbyImplementation } from '../../app/platform/casino/lobby-info.ts';
import { Refusal } from '../server/api.ts';
import { inLanguage, type Localised } from '../server/localised.ts';
import type { Operator } from '../operator.ts';
import { games, type GameData } from './games.ts';
import { findLobbyByCode } from './lobbies.ts';

export interface RoomData {
  code: string;
  label: Localised;
  has: (game: GameData['game']) => boolean;
  recommended?: boolean;
  isWidget?: boolean;
}

const isTable = (game: GameData['game']) => ['OAKSTUDIO', 'VIVO_GAMES'].includes(game.provider);
const isQuick = (game: GameData['game']) => game.provider === 'REDCOMET';

/** In the order of the room bar. */
export const roomsOf: Record<LobbyImplementation, RoomData[]> = {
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
  virtual: [{ code: 'crash', label: { sr: 'Brze igre', en: 'Quick games' }, has: isQuick }],
  unified: [{ code: 'all', label: { sr: 'Sve igre', en: 'All games' }, has: () => true }],
};

const belongsTo: Record<LobbyImplementation, (game: GameData['game']) => boolean> = {
  classic: (game) => !isTable(game),
  live: isTable,
  virtual: isQuick,
  unified: () => true,
};

/** A whole lobby, or undefined. */
export function buildLobby(code: string, language: string): Lobby | undefined {
  const info = findLobbyByCode(code, language);
  if (!info) return undefined;
  const ofLobby = games.map(({ game }) => game).filter(belongsTo[info.implementationName]);
  const casinoRooms = roomsOf[info.implementationName].map(
    ({ code: room, label, has, recommended = false, isWidget = false }, index): CasinoRoom => ({
      code: room,
      label: inLanguage(label, language),
      recommendedRoom: recommended,
      isWidget,
      sortValue: index,
      imageFileType: '',
      gameIds: ofLobby.filter(has).map(({ gid }) => gid),
    }),
  );
  const roomTags: RoomTag[] = [];
  return {
    ...info,
    casinoRooms,
    roomTags,
    lobbyCasinoGames: ofLobby.map((casinoGame) => ({ casinoGame })),
  };
}

export function roomsDomain({ api }: Operator): void {
  api.get('/ovix/lobby.json', ({ query, language }) => {
    const lobby = buildLobby(query.get('code') ?? '', language);
    if (!lobby) throw new Refusal(404, 'There is no such lobby');
    return lobby;
  });
}
