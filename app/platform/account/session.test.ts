import { HttpClient } from '@angular/common/http';
import { HttpTestingController, TestRequest } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { GlobalConfig } from '../base/configuration/global-config';
import { AuthStateService } from '../base/session/auth-state.service';
import { providePlatform } from '../platform.fixture';
import { AuthService } from './auth.service';
import { LoginService } from './login.service';
import type { PlayerReply } from './player-records';
import { UserInfoService } from './user-info.service';
import { UserService } from './user.service';

const account = `${location.origin}/ovix/account`;

function player(uuid: string, registrationStatus: number | null = null): PlayerReply {
  return {
    userInfo: { uuid, code: '1', email: '', username: uuid, registrationStatus, documentStatus: 1 },
    homePage: 'LIVE',
  };
}

const storedSession = (token: string, remembered = true) =>
  JSON.stringify({ token, utkn: 'u', remembered });

/**
 * Creates the services as they are after loading a page, with the session that the browser has stored.
 */
function open(stored?: string) {
  if (stored) localStorage.setItem('platform.session', stored);
  TestBed.configureTestingModule({ providers: providePlatform() });
  const authStateService = TestBed.inject(AuthStateService);
  const userInfoService = TestBed.inject(UserInfoService);
  const loginService = TestBed.inject(LoginService);
  const log: string[] = [];
  const note = (what: string) => () =>
    log.push(
      `${what}: ${authStateService.getToken() || '-'} ${GlobalConfig.homePageConfig ?? '-'}`,
    );
  userInfoService.getUserInfoSubs().subscribe((record) => note(`record ${record?.uuid ?? '-'}`)());
  TestBed.inject(AuthService).getReloadSubject().subscribe(note('reload'));
  loginService.authProcessFinishedObservable().subscribe(note('logged in'));
  loginService
    .authErrorObservable()
    .subscribe(({ errorStatus }) => note(`refused ${errorStatus}`)());
  loginService.getFcmObservable().subscribe(({ type, topic }) => note(`${type} ${topic}`)());
  loginService.logoutProcessFinishedObservable().subscribe(note('logged out'));
  log.length = 0;
  return {
    authStateService,
    userInfoService,
    loginService,
    log,
    http: TestBed.inject(HttpClient),
    requests: TestBed.inject(HttpTestingController),
  };
}

const settled = () => new Promise((resolve) => setTimeout(resolve));
const credentials = { username: 'mila', password: 'secret', rememberMe: true };

describe('a session', () => {
  beforeEach(() => {
    localStorage.clear();
    document.cookie = 'browser-open=; max-age=0; path=/';
    GlobalConfig.homePageConfig = undefined;
  });

  it('is complete when login has finished, and gone when logout has', async () => {
    const { loginService, log, requests } = open();

    void loginService.authenticate(credentials, undefined, undefined, 'push token', true);
    const login = requests.expectOne(`${account}/login`);
    expect(login.request.body).toEqual({
      ...credentials,
      pushToken: 'push token',
      isApplication: true,
    });
    login.flush({
      ovixResponseStatus: 'OK',
      message: '',
      data: { token: 'T', utkn: 'U', ...player('mila') },
    });
    loginService.logout();
    loginService.logout();
    await settled();

    expect(log).toEqual([
      'SUBSCRIBE player-mila: T LIVE',
      'record mila: T LIVE',
      'logged in: T LIVE',
      'UNSUBSCRIBE player-mila: - LIVE',
      'record -: - -',
      'logged out: - -',
    ]);
    expect(requests.expectOne(`${account}/logout`).request.body).toEqual({ token: 'T' });
    expect(localStorage).toHaveLength(0);
  });

  it.each([
    {
      name: 'a refusal',
      answer: (request: TestRequest) =>
        request.flush({ ovixResponseStatus: 'ERROR', message: '', data: { errorStatus: '1' } }),
      event: 'refused 1: - -',
    },
    {
      name: 'a lost connection',
      answer: (request: TestRequest) => request.error(new ProgressEvent('error')),
      event: 'refused : - -',
    },
  ])('answers a login with one event after $name', ({ answer, event }) => {
    const { loginService, log, requests } = open();

    void loginService.authenticate(credentials);
    answer(requests.expectOne(`${account}/login`));

    expect(log).toEqual([event]);
  });

  it.each<{ name: string; remembered?: boolean; end: (session: ReturnType<typeof open>) => void }>([
    { name: 'the player', end: ({ loginService }) => loginService.logout() },
    { name: 'the operator', end: ({ authStateService }) => authStateService.expire('T') },
    { name: 'closing the browser', remembered: false, end: () => undefined },
  ])('leaves the next visitor only the ticket when $name ends it', ({ remembered, end }) => {
    localStorage.setItem('platform.home-page', '"LIVE"');
    localStorage.setItem('platform.shown-promotions', '{"login":"u","uuids":["gift"]}');
    localStorage.setItem('recommended-games', 'mila@0#5');
    localStorage.setItem('platform.slip', '{}');

    end(open(storedSession('T', remembered)));

    expect(Object.keys(localStorage)).toEqual(['platform.slip']);
  });

  it('does not come back with the late answer to a new start page', () => {
    const { loginService, log, requests } = open(storedSession('T'));
    requests.expectOne(`${account}/player`).flush(player('mila'));
    TestBed.inject(UserService).updateAndSaveUserWithHomePage('OFFER').subscribe();
    const request = requests.expectOne(`${account}/home-page`);

    loginService.logout();
    if (!request.cancelled) request.flush(player('mila'));

    expect(log.at(-1)).toBe('record -: - -');
  });

  it('ends the push messages of a player who had only closed the browser', () => {
    localStorage.setItem('platform.push-topic', '"player-ana"');
    const { log, requests } = open(storedSession('T'));

    requests.expectOne(`${account}/player`).flush(player('mila'));

    expect(log).toEqual([
      'UNSUBSCRIBE player-ana: T LIVE',
      'SUBSCRIBE player-mila: T LIVE',
      'record mila: T LIVE',
    ]);
  });

  it('ends once when the server no longer knows it', async () => {
    const { http, log, requests } = open(storedSession('old'));
    const failed = vi.fn();
    for (const path of ['a', 'b']) http.get(`/ovix/${path}`).subscribe({ error: failed });

    for (const path of ['a', 'b']) {
      requests.expectOne(`/ovix/${path}`).flush(null, { status: 401, statusText: '' });
    }
    await settled();

    expect(failed).toHaveBeenCalledTimes(2);
    expect(log).toEqual(['record -: - -', 'reload: - -']);
  });

  it('follows a login in another tab', async () => {
    const { log, requests } = open(storedSession('A'));
    requests.expectOne(`${account}/player`).flush(player('ana'));

    // The other tab's cookie is not here yet.
    localStorage.setItem('platform.session', storedSession('B', false));
    window.dispatchEvent(new StorageEvent('storage', { key: 'platform.session' }));
    requests.expectOne(`${account}/player`).flush(player('bojan'));
    await settled();

    expect(log.at(-1)).toBe('reload: B LIVE');
    expect(localStorage.getItem('platform.session')).toBe(storedSession('B', false));
  });

  it('goes on as in another tab when the server has ended it meanwhile', () => {
    const { authStateService } = open(storedSession('A'));
    localStorage.setItem('platform.session', storedSession('B'));

    authStateService.expire('A');

    expect(authStateService.getToken()).toBe('B');
    expect(localStorage.getItem('platform.session')).toBe(storedSession('B'));
  });

  it.each([
    { name: 'remembered', remembered: true, cookie: '', token: 'T' },
    { name: 'not remembered, browser still open', remembered: false, cookie: '1', token: 'T' },
    { name: 'not remembered, browser was closed', remembered: false, cookie: '', token: '' },
  ])('stored and $name gives the token "$token"', ({ remembered, cookie, token }) => {
    if (cookie) document.cookie = `browser-open=${cookie}; path=/`;

    const { authStateService } = open(storedSession('T', remembered));

    expect(authStateService.getToken()).toBe(token);
    expect(localStorage.getItem('platform.session') !== null).toBe(token !== '');
  });

  it.each(['', 'other'])('in the address does not begin next to a running "%s"', (running) => {
    history.replaceState(null, '', '/sr/uzivo?token=T&utkn=U&sport=S');

    const { authStateService } = open(running && storedSession(running));

    expect(authStateService.getToken()).toBe(running);
    expect(authStateService.offered).toEqual({ token: 'T', utkn: 'U' });
    expect(location.search).toBe('?sport=S');
  });
});

describe("the player's record", () => {
  beforeEach(() => {
    localStorage.clear();
    vi.useFakeTimers();
  });
  afterEach(() => vi.useRealTimers());

  it('is waited for while the server cannot be reached', async () => {
    const { userInfoService, requests } = open(storedSession('T'));

    const record = userInfoService.getIUserInfo();
    requests.expectOne(`${account}/player`).error(new ProgressEvent('error'));
    vi.advanceTimersByTime(1000);
    requests.expectOne(`${account}/player`).flush(player('mila'));

    expect((await record)?.uuid).toBe('mila');
  });

  it('comes from the newest request', async () => {
    const { userInfoService, requests } = open(storedSession('T'));
    requests.expectOne(`${account}/player`).flush(player('mila', 1));

    userInfoService.pollAndSaveIUserInfo();
    const overtaken = requests.expectOne(`${account}/player`);
    userInfoService.pollAndSaveIUserInfo();
    requests.expectOne(`${account}/player`).flush(player('mila', null));
    userInfoService.saveIUserInfo(player('mila', 1).userInfo);

    expect(overtaken.cancelled).toBe(true);
    expect((await userInfoService.getIUserInfo())?.registrationStatus).toBeNull();
  });
});
