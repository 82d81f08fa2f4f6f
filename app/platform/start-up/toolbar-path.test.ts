import { LobbyImplementation, LobbyInfoMap } from '../casino/lobby-info';
import { ToolbarItem, ToolbarRouteMap } from './toolbar-item';
import { toolbarPath } from './toolbar-path';

const routes = {
  lobby: { classic: 'sr/lobby-classic', live: 'sr/lobby-live' },
  lobbyGame: 'sr/lobby-game/${provider}/${gameId}/${gameName}',
  results: 'sr/rezultati',
  tournament: 'sr/turnir/${tournamentId}',
  promo: 'sr/info/${link}',
  oddin: '',
} as ToolbarRouteMap;

const lobby = (code: string, implementationName: LobbyImplementation) =>
  [code, { code, name: code, implementationName }] as const;

const lobbies: LobbyInfoMap = new Map([
  lobby('VIP', 'live'),
  lobby('SLOTS', 'classic'),
  lobby('LIVE', 'live'),
]);

describe('toolbarPath', () => {
  it.each<[string, Partial<ToolbarItem>, string]>([
    ['the only lobby', { type: 'LOBBY', params: { LOBBY_CODE: 'SLOTS' } }, 'sr/lobby-classic'],
    ['the default lobby', { type: 'LOBBY', params: { LOBBY_CODE: 'LIVE' } }, 'sr/lobby-live'],
    [
      'a further lobby',
      { type: 'LOBBY', params: { LOBBY_CODE: 'VIP' } },
      'sr/lobby-live;lobbyCode=VIP',
    ],
    ['a closed lobby', { type: 'LOBBY', params: { LOBBY_CODE: 'POKER' } }, ''],
    [
      'a game',
      { type: 'GAME', params: { GAME_ID: '7', GAME_PROVIDER: 'X', GAME_NAME: "Joker's $& Šou" } },
      'sr/lobby-game/X/7/joker-s-sou',
    ],
    ['a tournament', { type: 'TOURNAMENT', params: { TOURNAMENT_ID: '12' } }, 'sr/turnir/12'],
    ['a tournament without id', { type: 'TOURNAMENT' }, ''],
    ['a promotion', { type: 'PROMO_URL', caption: 'Promo blog' }, 'sr/info/promoblog'],
    ['a page this client lacks', { type: 'ODDIN' }, ''],
    ['an unknown type', { type: 'NEWS', url: 'sr/info/news' }, 'sr/info/news'],
  ])('leads to %s', (_, item, path) => {
    const slot = { type: '', caption: '', iconId: '', params: null, ...item };
    expect(toolbarPath(slot, routes, lobbies)).toBe(path);
  });
});
