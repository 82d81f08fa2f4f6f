import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { GlobalConfig } from '../base/configuration/global-config';
import { CurrentPlayerService } from '../base/session/current-player.service';
import { providePlatform } from '../platform.fixture';
import { RecommendedGamesService } from './recommended-games.service';

const now = Date.UTC(2026, 9, 17, 12);
const hour = 3_600_000;

function load(stored: string | null, player: string | null) {
  vi.setSystemTime(now);
  GlobalConfig.parameterValueMap = { RECOMMENDED_GAMES_ENABLED: { value: true } };
  if (stored !== null) localStorage.setItem('recommended-games', stored);
  TestBed.configureTestingModule({ providers: [providePlatform()] });
  const service = TestBed.inject(RecommendedGamesService);
  TestBed.inject(CurrentPlayerService).uuid.publish(player ?? undefined);
  // Login and lobby both ask for the list.
  for (let call = 0; call < 2; call++) service.loadRecommendedGameGids(player);
  const requests = TestBed.inject(HttpTestingController).match(({ url }) =>
    url.endsWith('/ovix/getRecommendedGames.json'),
  );
  return { service, requests };
}

beforeEach(() => vi.useFakeTimers({ toFake: ['Date'] }));
afterEach(() => localStorage.clear());

it.each([
  { name: 'nothing', stored: null, asks: 1 },
  { name: 'a list of today', stored: `ana@${now - 24 * hour}#3;1`, asks: 0, gids: [3, 1] },
  { name: 'a list that is too old', stored: `ana@${now - 24 * hour - 1}#3;1`, asks: 1 },
  { name: 'the list of another player', stored: `marko@${now}#3;1`, asks: 1 },
  { name: 'an empty list', stored: `ana@${now}#`, asks: 0, gids: [] },
  { name: 'nonsense', stored: 'ana', asks: 1 },
])('with $name in the browser it asks $asks times', ({ stored, asks, gids }) => {
  const { service, requests } = load(stored, 'ana');
  expect(requests).toHaveLength(asks);
  expect(service.gids()).toEqual(gids);
});

it('shows nobody the games of a player who has left', () => {
  const { service, requests } = load(null, 'ana');
  TestBed.inject(CurrentPlayerService).uuid.publish('marko');
  requests[0].flush([5]);
  expect(service.gids()).toBeUndefined();
  expect(localStorage.getItem('recommended-games')).toBeNull();
});
