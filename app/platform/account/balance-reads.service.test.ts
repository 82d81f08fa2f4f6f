import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { NEVER, Subject } from 'rxjs';
import { WebsocketService } from '../base/feed/websocket.service';
import { AuthStateService } from '../base/session/auth-state.service';
import { providePlatform } from '../platform.fixture';
import { BalanceReadsService } from './balance-reads.service';
import { BalanceService } from './balance.service';

function logIn() {
  localStorage.clear();
  const connections = new Subject<void>();
  const reloads = new Subject<string>();
  const messages = new Subject<{ account: string; balance?: number; lscn?: string }>();
  const socket = {
    messages: () => messages,
    whenOutdated: () => NEVER,
    whenConnected: () => connections,
    getReloadSubject: () => reloads,
  };
  TestBed.configureTestingModule({
    providers: [providePlatform(), { provide: WebsocketService, useValue: socket }],
  });
  const service = TestBed.inject(BalanceReadsService);
  TestBed.inject(AuthStateService).start({ token: 'T', utkn: 'U', remembered: true });
  service.expectConnection();
  /** The accounts that have been read since the last call. */
  const reads = (balance = 70) =>
    TestBed.inject(HttpTestingController)
      .match(() => true)
      .filter((read) => !read.cancelled)
      .map((read) => {
        read.flush({ balance, reserved: 0, lscn: '1' });
        return read.request.url.split('/').at(-1);
      });
  const shown: unknown[] = [];
  const balanceService = TestBed.inject(BalanceService);
  balanceService.getFreebetBalanceSubject().subscribe((state) => shown.push(state?.balance));
  return { service, connections, messages, reloads, reads, shown };
}

const both = ['balance', 'free-bet'];

describe('after a login, the balances', () => {
  beforeEach(() => vi.useFakeTimers());
  afterEach(() => vi.useRealTimers());

  it('are read once, when the connection stands', () => {
    const { connections, reads, shown } = logIn();
    vi.advanceTimersByTime(300);
    expect(reads()).toEqual([]);

    connections.next();
    vi.advanceTimersByTime(60_000);

    expect(reads()).toEqual(both);
    expect(shown).toEqual([undefined, 70]);
  });

  it('are not read twice for a player who looks at them at once, but each time later', () => {
    const { service, connections, reads } = logIn();
    service.renew();
    connections.next();
    vi.advanceTimersByTime(300);
    service.renew();
    expect(reads()).toEqual(both);

    vi.advanceTimersByTime(10_000);
    service.renew();

    expect(reads()).toEqual(both);
  });

  it('do not wait for a connection that takes long, and are read again when it stands', () => {
    const { connections, reloads, reads } = logIn();
    vi.advanceTimersByTime(1100);
    expect(reads()).toEqual(both);

    connections.next();
    reloads.next('');
    vi.advanceTimersByTime(60_000);

    expect(reads()).toEqual(both);
  });

  it('follow each movement of the free bet, whose message does not tell the blocked part', () => {
    const { messages, reads, shown } = logIn();

    messages.next({ account: 'freebet', balance: 60, lscn: '2' });
    messages.next({ account: 'freebet', balance: 50, lscn: '3' });
    expect(reads(50)).toEqual(['free-bet']);

    messages.next({ account: 'cash', balance: 1, lscn: '4' });
    expect(reads()).toEqual([]);
    expect(shown).toEqual([undefined, 50]);
  });
});
