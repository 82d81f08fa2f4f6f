import { LobbyInfo } from '../../platform/casino/lobby-info';
import { ToolbarItem } from '../../platform/start-up/toolbar-item';
import { displaySlot } from './display-slot';

const offer = {
  lobbies: new Map([['LIVE', { code: 'LIVE' } as LobbyInfo]]),
  tournamentIds: ['7'],
  isIosApplication: false,
};

it.each<[string, Partial<ToolbarItem>, boolean, Partial<typeof offer>?]>([
  ['an open lobby', { type: 'LOBBY', params: { LOBBY_CODE: 'LIVE' } }, true],
  ['a closed lobby', { type: 'LOBBY', params: { LOBBY_CODE: 'POKER' } }, false],
  ['a game', { type: 'GAME' }, true],
  ['a game in the iOS application', { type: 'GAME' }, false, { isIosApplication: true }],
  ['tournaments', { type: 'TOURNAMENTS' }, true],
  ['tournaments when there are none', { type: 'TOURNAMENTS' }, false, { tournamentIds: [] }],
  [
    'a listed tournament whose id is a number',
    { type: 'TOURNAMENT', params: { TOURNAMENT_ID: 7 as unknown as string } },
    true,
  ],
  ['another tournament', { type: 'TOURNAMENT', params: { TOURNAMENT_ID: '8' } }, false],
  ['an unknown type', { type: 'NEWS' }, true],
])('%s', (_, item, shown, changes = {}) => {
  expect(
    displaySlot(
      { type: 'DEFAULT', caption: '', iconId: '', params: null, ...item },
      { ...offer, ...changes },
    ),
  ).toBe(shown);
});
