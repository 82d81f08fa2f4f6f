import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Subject, take } from 'rxjs';
import { LoginService } from '../account/login.service';
import { UserInfoService } from '../account/user-info.service';
import { DomainService } from '../base/configuration/domain.service';
import { AuthStateService } from '../base/session/auth-state.service';
import { providePlatform } from '../platform.fixture';
import type { CasinoGame } from './casino-game';
import { gameProviders } from './game-providers';
import { GameplayService } from './gameplay.service';
import { ProvidersService } from './providers.service';

const game = { gid: 7, provider: 'KETTLE', type: { value: 'slot' } } as CasinoGame;

interface World {
  isLoggedIn?: boolean;
  registrationStatus?: number | null;
  isEnabled?: boolean;
}

/** Notes everything that the service tells, in its order. */
function open({ isLoggedIn = true, registrationStatus = null, isEnabled = true }: World = {}) {
  const world = { isLoggedIn };
  const logins = new Subject<null>();
  TestBed.configureTestingModule({
    providers: [
      providePlatform(),
      {
        provide: AuthStateService,
        useValue: {
          isAuthenticated: () => world.isLoggedIn,
          getToken: () => 'token',
          getUtkn: () => '',
          expire: () => undefined,
        },
      },
      { provide: LoginService, useValue: { nextLogin: () => logins.pipe(take(1)) } },
      {
        provide: UserInfoService,
        useValue: { getIUserInfo: async () => (world.isLoggedIn ? { registrationStatus } : null) },
      },
      {
        provide: ProvidersService,
        useValue: { isEnabled: () => isEnabled, pollEnabledProviders: () => undefined },
      },
    ],
  });
  const service = TestBed.inject(GameplayService);
  const told: string[] = [];
  service.loginObservable.subscribe(() => told.push('log in'));
  service.openGameSubject.subscribe(({ demo }) => told.push(demo ? 'fun page' : 'page'));
  service.alertObservable.subscribe(({ message }) => told.push(`alert ${message}`));
  service.browserObservable.subscribe(({ url }) => told.push(`browser ${url}`));
  service.gameKickOutObservable.subscribe(({ reason }) => told.push(reason));
  service.navigateObservable().subscribe(({ state }) => told.push(`game ${state?.url ?? 'none'}`));
  const logIn = () => {
    world.isLoggedIn = true;
    logins.next(null);
  };
  return { service, told, logIn, settled: () => vi.advanceTimersByTimeAsync(10) };
}

beforeEach(() => vi.useFakeTimers());

it.each<{ name: string; world: World; demo: boolean; told: string[] }>([
  { name: 'fun needs no login', world: { isLoggedIn: false }, demo: true, told: ['fun page'] },
  { name: 'money', world: {}, demo: false, told: ['page'] },
  {
    name: 'an unfinished registration',
    world: { registrationStatus: 1 },
    demo: false,
    told: ['registrationNotFinished'],
  },
  {
    name: 'a maker who is switched off',
    world: { isEnabled: false },
    demo: true,
    told: ['alert casino.game_unavailable'],
  },
])('a tile opens the game page, or says why not: $name', async ({ world, demo, told }) => {
  const opened = open(world);
  opened.service.startProvider(demo, { casinoGame: game, demo });
  await opened.settled();
  expect(opened.told).toEqual(told);
});

it('goes on by itself after the login, but not when another game was chosen or much later', async () => {
  const { service, told, logIn, settled } = open({ isLoggedIn: false });
  service.startProvider(false, { casinoGame: game, demo: false });
  await settled();
  expect(told).toEqual(['log in']);
  logIn();
  await settled();
  expect(told).toEqual(['log in', 'page']);

  TestBed.resetTestingModule();
  const late = open({ isLoggedIn: false });
  late.service.startProvider(false, { casinoGame: game, demo: false });
  await vi.advanceTimersByTimeAsync(6 * 60_000);
  late.logIn();
  await late.settled();
  expect(late.told).toEqual(['log in']);
});

it.each([
  {
    name: 'its address',
    reply: { data: { url: 'https://games.example/7', opensOutside: false } },
    told: ['game https://games.example/7'],
  },
  {
    name: 'a game that allows no frame',
    reply: { data: { url: 'https://games.example/7', opensOutside: true } },
    told: ['browser https://games.example/7', 'game none'],
  },
  { name: 'a refusal', reply: { message: 'Pause' }, told: ['alert Pause', 'game none'] },
  { name: 'the end of the session', status: 401, told: ['userInfoNull', 'game none'] },
  { name: 'a breakdown', status: 500, told: ['alert account.no_answer', 'game none'] },
])('the game page always gets one event, for $name', async ({ reply, status, told }) => {
  const opened = open();
  opened.service.loginAndStartProvider(false, 'KETTLE', game, '');
  await opened.settled();
  const request = TestBed.inject(HttpTestingController).expectOne(({ url }) =>
    url.endsWith('/ovix/casino/starts'),
  );
  if (status) request.flush(null, { status, statusText: 'No' });
  else request.flush(reply!);
  expect(opened.told).toEqual(told);
});

it.each([
  { name: 'to its room', lobbyPath: '/sr/lobby-live?room=top' },
  { name: 'to the start page', lobbyPath: '' },
])('a game in the browser of a phone leads from there back $name', async ({ lobbyPath }) => {
  const { service, settled } = open();
  const domainService = TestBed.inject(DomainService);
  vi.spyOn(domainService, 'getOvix2Address').mockReturnValue('https://web.example/');
  service.loginAndStartProvider(true, 'KETTLE', game, lobbyPath);
  await settled();
  const { request } = TestBed.inject(HttpTestingController).expectOne({ method: 'POST' });
  expect(request.body).toMatchObject({ lobbyUrl: `https://web.example${lobbyPath || '/'}` });
});

it.each([
  { name: 'is told', isLeft: false, more: ['alert casino.game_unavailable', 'game none'] },
  { name: 'is no matter any more once its page has been left', isLeft: true, more: [] },
])('a game whose script does not come $name', async ({ isLeft, more }) => {
  const { service, told, settled } = open();
  const { drawing } = gameProviders.GLOBAL_BET;
  const leave = service.drawGame(drawing, 'https://games.example/7');
  if (isLeft) leave();
  await settled();
  expect(told).toEqual(more);
});

it.each([
  { name: 'waits for its login', isLoggedIn: false, before: ['log in'] },
  { name: 'waits for its answer', isLoggedIn: true, before: [] },
])(
  'a start that $name ends with its page, and no other one does',
  async ({ isLoggedIn, before }) => {
    const { service, told, logIn, settled } = open({ isLoggedIn });
    const start = (chosen: CasinoGame) =>
      service.loginAndStartProvider(false, 'KETTLE', chosen, '');
    start(game);
    await settled();
    service.cancelStart(game);
    logIn();
    await settled();
    const requests = TestBed.inject(HttpTestingController);
    expect(requests.match({ method: 'POST' }).filter(({ cancelled }) => !cancelled)).toEqual([]);

    start({ ...game });
    service.cancelStart(game);
    await settled();
    const data = { url: 'https://games.example/7', opensOutside: false };
    requests.expectOne({ method: 'POST' }).flush({ data });
    expect(told).toEqual([...before, 'game https://games.example/7']);
  },
);

it('starts the next game after an error', async () => {
  const { service, told, settled } = open();
  vi.spyOn(console, 'error').mockReturnValue();
  vi.spyOn(TestBed.inject(ProvidersService), 'isEnabled').mockImplementationOnce(() => {
    throw new Error('Broken');
  });
  service.loginAndStartProvider(true, 'KETTLE', game, '');
  service.startProvider(true, { casinoGame: game, demo: true });
  await settled();
  expect(told).toEqual(['alert casino.game_unavailable', 'game none', 'fun page']);
});
