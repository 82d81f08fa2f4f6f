import { ToolbarItem } from '../../platform/start-up/toolbar-item';
import { AppNavigationRoutes } from '../../shared/routes/app-navigation-routes';
import { ShownPage } from '../shown-page/shown-page.service';
import { checkIfSelected, getSelectedSlot } from './toolbar-slots';

const slot = (item: Partial<ToolbarItem>): ToolbarItem => ({
  type: 'DEFAULT',
  caption: '',
  iconId: '',
  params: null,
  ...item,
});

const { LIVE_OFFER, OFFER, TOURNAMENTS } = AppNavigationRoutes;
const slots = {
  offer: slot({ url: OFFER }),
  live: slot({ url: LIVE_OFFER }),
  lobby: slot({ type: 'LOBBY', url: 'locale/lobby-live' }),
  vipLobby: slot({ type: 'LOBBY', url: 'locale/lobby-live;lobbyCode=VIP' }),
  tournaments: slot({ type: 'TOURNAMENTS', url: TOURNAMENTS }),
  race: slot({ type: 'TOURNAMENT', url: 'locale/tournament/205' }),
  nowhere: slot({ type: 'LOBBY', url: '' }),
};
type Name = keyof typeof slots;

it.each<[string, ShownPage, Name[], Name | undefined]>([
  ['a league', { address: `/${OFFER}/x/S` }, ['offer'], 'offer'],
  ['live odds', { address: `/${LIVE_OFFER}` }, ['live'], 'live'],
  [
    'a live page with an address of its own',
    { address: '/locale/live-favorites', template: 'LIVE_OFFER' },
    ['live'],
    undefined,
  ],
  ['a room of a lobby', { address: '/locale/lobby-live?room=new' }, ['lobby'], 'lobby'],
  [
    'another lobby of the same kind',
    { address: '/locale/lobby-live;lobbyCode=VIP' },
    ['vipLobby'],
    'lobby',
  ],
  [
    'a tournament',
    { address: '/locale/tournament/101', origin: 'TOURNAMENT' },
    ['tournaments'],
    'tournaments',
  ],
  [
    'a tournament with a slot of its own',
    { address: '/locale/tournament/205', origin: 'TOURNAMENT' },
    ['race'],
    'race',
  ],
  ['an account page', { address: '/locale/profile-gifts' }, [], undefined],
])('%s', (_, page, marked, broughtIntoView) => {
  const names = Object.keys(slots) as Name[];

  const all = Object.values(slots);
  expect(names.filter((name) => checkIfSelected(slots[name], all, page))).toEqual(marked);
  expect(getSelectedSlot(all, page)).toBe(broughtIntoView && slots[broughtIntoView]);
});
