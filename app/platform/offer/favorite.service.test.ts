import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { GlobalConfig } from '../base/configuration/global-config';
import { toLocalDay } from '../base/figures/local-time';
import { AuthStateService } from '../base/session/auth-state.service';
import { PlatformStorage } from '../base/storage/platform-storage';
import { providePlatform } from '../platform.fixture';
import type { Favorite } from './favorite';
import { FavoriteService } from './favorite.service';

const day = toLocalDay(Date.now());
const session = { token: 'T', utkn: 'U', remembered: true };
const stored = (id: string): Favorite => ({ kind: 'match', scope: day, id, chosen: true });

/** `seen` lists the favourite matches each time the service reports a change. */
function start() {
  TestBed.resetTestingModule().configureTestingModule({ providers: providePlatform() });
  const service = TestBed.inject(FavoriteService);
  const authStateService = TestBed.inject(AuthStateService);
  const requests = TestBed.inject(HttpTestingController);
  service.initFavorites();
  const matches = () => [...(service.matchFavoriteMap.get(day) ?? [])];
  const seen: string[][] = [];
  service.getMatchFavSizeChange().subscribe(() => seen.push(matches()));
  const request = (method: string) =>
    requests.match((asked) => asked.url.endsWith('/favorites') && asked.method === method)[0];
  return { service, authStateService, matches, seen, request };
}

describe('favourites', () => {
  beforeEach(() => localStorage.clear());

  it('have changed when the toggle returns, before the change is reported', () => {
    const { service, matches, seen } = start();

    service.addOrRemoveMatchFavorite(day, '5');
    expect(matches()).toEqual(['5']);
    service.addOrRemoveMatchFavorite(day, '5');

    expect(service.matchFavoriteMap.has(day), 'a day without any').toBe(false);
    expect(seen).toEqual([['5'], []]);
  });

  it('of a visitor survive a reload, and return after a player has logged out', () => {
    start().service.addOrRemoveMatchFavorite(day, '5');
    const { authStateService, matches, request } = start();
    expect(matches()).toEqual(['5']);

    authStateService.start(session);
    expect(matches(), 'before the answer').toEqual([]);
    request('GET').flush([stored('7')]);
    expect(matches()).toEqual(['7']);

    authStateService.end();
    expect(matches()).toEqual(['5']);
  });

  it('that the player changes while the list is loading are not lost', () => {
    const { service, authStateService, matches, request } = start();
    authStateService.start(session);
    service.addOrRemoveMatchFavorite(day, '9');

    request('GET').flush([stored('7')]);

    expect(matches()).toEqual(['7', '9']);
    expect(request('POST').request.body).toEqual(stored('9'));
  });

  it('that the operator does not store return to the stored state', () => {
    vi.useFakeTimers();
    const { service, authStateService, matches, request } = start();
    authStateService.start(session);
    request('GET').flush([stored('7')]);

    service.addOrRemoveMatchFavorite(day, '9');
    for (let save = request('POST'); save; save = request('POST')) {
      save.flush(null, { status: 500, statusText: '' });
      vi.runAllTimers();
    }
    request('GET').flush([stored('7')]);

    expect(matches()).toEqual(['7']);
    vi.useRealTimers();
  });

  it('lose their star even after the match was moved to another day', () => {
    const { service } = start();
    service.addOrRemoveMatchFavorite(day, '5');
    service.addOrRemoveMatchFavorite('2099-01-01', '5');
    service.addOrRemoveLiveMatchFavorite(day, '5');
    service.addOrRemoveLiveMatchFavorite('2099-01-01', '5');
    expect([service.matchFavoriteMap.size, service.liveMatchFavoriteMap.size]).toEqual([0, 0]);
  });

  it.each([
    { name: 'no list', kept: { id: '5' }, days: [] },
    {
      name: 'broken entries',
      kept: [null, { ...stored('6'), scope: 6 }, stored('5')],
      days: [day],
    },
    {
      name: 'a day long past',
      kept: [{ ...stored('6'), scope: '2020-01-01' }, stored('5')],
      days: [day],
    },
  ])('are read from a storage with $name', ({ kept, days }) => {
    start();
    TestBed.inject(PlatformStorage).write('favorites', kept);
    expect([...start().service.matchFavoriteMap.keys()]).toEqual(days);
  });

  it('are not requested again after a refusal, until the next session', () => {
    vi.useFakeTimers();
    vi.spyOn(console, 'error').mockReturnValue();
    const { authStateService, matches, request } = start();
    authStateService.start(session);
    request('GET').flush(null, { status: 400, statusText: '' });
    vi.advanceTimersByTime(60_000);
    expect(request('GET')).toBeUndefined();

    authStateService.end();
    authStateService.start(session);
    request('GET').flush([stored('7')]);
    expect(matches()).toEqual(['7']);
    vi.useRealTimers();
  });

  it('stay empty where they are switched off', () => {
    GlobalConfig.icParams['offerFavoritesDisabled'] = 'true';
    const { service, matches, seen } = start();

    service.addOrRemoveMatchFavorite(day, '5');

    expect(matches()).toEqual([]);
    expect(seen).toEqual([]);
    delete GlobalConfig.icParams['offerFavoritesDisabled'];
  });
});
