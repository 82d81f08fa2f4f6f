import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { DomainService } from '../configuration/domain.service';
import { ClientInfoToken } from '../page/client-info';
import { AuthStateService } from '../session/auth-state.service';
import { FeedStateService } from './feed-state.service';
import { WebsocketService } from './websocket.service';

/** The operator's side of a connection. */
class FakeSocket {
  static readonly OPEN = 1;
  static all: FakeSocket[] = [];
  static get open(): FakeSocket[] {
    return FakeSocket.all.filter((socket) => socket.readyState < 2);
  }

  readyState = 0;
  readonly heard: { kind: string; token?: string; topic?: string }[] = [];
  onopen?: () => void;
  onclose?: () => void;
  onmessage?: (event: { data: string }) => void;
  private told = 0;

  constructor(readonly address: string) {
    FakeSocket.all.push(this);
  }

  send(data: string): void {
    this.heard.push(JSON.parse(data) as { kind: string });
  }

  close(): void {
    this.readyState = 3;
  }

  accept(welcome = {}): void {
    this.readyState = 1;
    this.onopen?.();
    this.tell({ kind: 'welcome', ...welcome });
  }

  tell(message: object, number = ++this.told): void {
    this.onmessage?.({ data: JSON.stringify({ number, ...message }) });
  }

  drop(): void {
    this.readyState = 3;
    this.onclose?.();
  }
}

const client = { platform: 'Browser', version: { key: 'desktopVersion', value: '1.0.0' } };

const latest = () => FakeSocket.all[FakeSocket.all.length - 1];

function connect() {
  let token = 'ana';
  const changes = new Subject<void>();
  TestBed.configureTestingModule({
    providers: [
      {
        provide: AuthStateService,
        useValue: { getToken: () => token, changes },
      },
      {
        provide: ClientInfoToken,
        useValue: {
          getClientPlatform: () => client.platform,
          getClientVersion: () => client.version,
        },
      },
      { provide: DomainService, useValue: { getAddress: () => 'https://bet.example/ovix' } },
    ],
  });
  const service = TestBed.inject(WebsocketService);
  const reloads: string[] = [];
  service.getReloadSubject().subscribe((part) => reloads.push(part));
  service.initializeWebSocketConnection();
  latest().accept();
  const changePlayer = (next: string) => {
    token = next;
    changes.next();
  };
  return { service, changePlayer, reloads };
}

describe('WebsocketService', () => {
  beforeEach(() => {
    FakeSocket.all = [];
    vi.stubGlobal('WebSocket', FakeSocket);
    vi.useFakeTimers();
    vi.spyOn(Math, 'random').mockReturnValue(1);
  });

  afterEach(() => {
    TestBed.resetTestingModule();
    vi.useRealTimers();
    vi.unstubAllGlobals();
    vi.restoreAllMocks();
  });

  it('keeps one connection, and opens another one as soon as the player changes', () => {
    const { service, changePlayer } = connect();
    expect(latest().address).toBe('wss://bet.example/ovix/socket');

    service.initializeWebSocketConnection();
    expect(FakeSocket.all).toHaveLength(1);

    for (const token of ['', 'marko']) {
      changePlayer(token);
      latest().accept();
      expect(FakeSocket.open).toEqual([latest()]);
      expect(latest().heard).toEqual([{ kind: 'hello', token, ...client }]);
    }
  });

  it.each([
    { name: 'a closed connection', lose: () => latest().drop(), withinMs: 0 },
    { name: 'a silent operator', lose: () => undefined, withinMs: 10_000 },
    { name: 'a missing message', lose: () => latest().tell({ kind: 'odds' }, 7), withinMs: 0 },
  ])('connects again after $name, and lets everything load once', ({ lose, withinMs }) => {
    const { service, reloads } = connect();
    const fullStates = vi.fn();
    service.whenConnected().subscribe(fullStates);

    lose();
    vi.advanceTimersByTime(withinMs + 1000);
    expect(FakeSocket.all).toHaveLength(2);
    latest().accept();

    expect(FakeSocket.open).toEqual([latest()]);
    expect(fullStates).toHaveBeenCalledTimes(2);
    expect(reloads).toEqual(['']);
  });

  it('does not give up an operator who is silent but answers', () => {
    connect();
    for (let second = 0; second < 60; second++) {
      vi.advanceTimersByTime(1000);
      if (latest().heard.at(-1)?.kind === 'ping') latest().tell({ kind: 'pong' }, 0);
    }
    expect(FakeSocket.all).toHaveLength(1);
  });

  it.each([
    { page: 'looked at', isHidden: false, expected: [1, 2, 4, 8, 10, 10, 10] },
    { page: 'in the background', isHidden: true, expected: [1, 2, 4, 8, 16, 30, 30] },
  ])('a page $page waits longer after each failure, within limits', ({ isHidden, expected }) => {
    vi.spyOn(document, 'hidden', 'get').mockReturnValue(isHidden);
    connect();
    const pauses: number[] = [];
    for (let failure = 0; failure < 7; failure++) {
      const before = Date.now();
      const count = FakeSocket.all.length;
      latest().drop();
      while (FakeSocket.all.length === count) vi.advanceTimersByTime(500);
      pauses.push((Date.now() - before) / 1000);
    }
    expect(pauses).toEqual(expected);
  });

  it('connects at once when the device is online again', () => {
    connect();
    const count = FakeSocket.all.length;
    latest().drop();
    window.dispatchEvent(new Event('online'));
    expect(FakeSocket.all).toHaveLength(count + 1);
  });

  it.each([
    { name: 'a lost connection', change: () => latest().drop(), isLost: true },
    { name: 'a slow one after a login', change: (logIn: () => void) => logIn(), isLost: false },
  ])('locks the odds after $name, but not for a short break', ({ change, isLost }) => {
    const { changePlayer } = connect();
    const feedState = TestBed.inject(FeedStateService);

    change(() => changePlayer('marko'));
    vi.advanceTimersByTime(1000);
    expect(feedState.isCurrent()).toBe(true);
    vi.advanceTimersByTime(1000);
    expect(feedState.isCurrent()).toBe(false);
    expect(feedState.isLost(), 'what the player is told').toBe(isLost);
    latest().accept();
    expect(feedState.isCurrent()).toBe(true);
  });

  it('takes no pick during a short break, and tells the player why', () => {
    connect();
    const feedState = TestBed.inject(FeedStateService);
    expect(feedState.confirmCurrent()).toBe(true);

    latest().drop();
    expect(feedState.confirmCurrent()).toBe(false);
    expect(feedState.isCurrent()).toBe(false);
    vi.advanceTimersByTime(1000);
    latest().accept();
    expect(feedState.confirmCurrent()).toBe(true);
  });

  it.each([
    {
      name: 'ends a topic some time after the last page with it was left',
      welcome: { canUnfollow: true },
      afterwards: ['follow jackpots', 'unfollow jackpots'],
      nextTime: [],
      onReturn: ['follow jackpots'],
    },
    {
      name: 'lets a topic go on when the operator does not know how to end it',
      welcome: {},
      afterwards: ['follow jackpots'],
      nextTime: ['follow jackpots'],
      onReturn: ['follow jackpots'],
    },
  ])('$name', ({ welcome, afterwards, nextTime, onReturn }) => {
    const { service } = connect();
    latest().drop();
    vi.advanceTimersByTime(1000);
    latest().accept(welcome);
    const heard = () =>
      latest()
        .heard.filter(({ topic }) => topic)
        .map(({ kind, topic }) => `${kind} ${topic}`);
    const wait = (seconds: number) => {
      for (let second = 0; second < seconds; second++) {
        latest().tell({ kind: 'odds' });
        vi.advanceTimersByTime(1000);
      }
    };

    const firstPage = service.follow('jackpots').subscribe();
    firstPage.unsubscribe();
    wait(5);
    const nextPage = service.follow('jackpots').subscribe();
    wait(60);
    expect(heard(), 'from page to page').toEqual(['follow jackpots']);
    nextPage.unsubscribe();
    wait(60);
    expect(heard()).toEqual(afterwards);

    latest().drop();
    vi.advanceTimersByTime(1000);
    latest().accept(welcome);
    expect(heard(), 'on a new connection').toEqual(nextTime);
    service.follow('jackpots').subscribe();
    expect(heard()).toEqual(onReturn);
  });

  it('passes messages only to listeners of their kind', () => {
    const { service, reloads } = connect();
    const tickets: string[] = [];
    service.messages('ticket').subscribe(({ ticketUuid }) => tickets.push(ticketUuid));

    latest().tell({ kind: 'ticket', ticketUuid: 'T-1' });
    latest().tell({ kind: 'tickets' });
    latest().tell({ kind: 'reload', part: 'RELOAD_IMAGES' });

    expect(tickets).toEqual(['T-1']);
    expect(reloads).toEqual(['RELOAD_IMAGES']);
  });
});
