import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { NEVER, Subject } from 'rxjs';
import { WebsocketService } from '../base/feed/websocket.service';
import { AuthStateService } from '../base/session/auth-state.service';
import { providePlatform } from '../testing';
import { BalanceReadsService } from './balance-reads.service';
import { BalanceService } from './balance.service';

function logIn() {
  localStorage.clear();
  const connections = new Subject<void>();
  const reloads = new Subject<string>();
  const socket = {
    messages: () => NEVER,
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
  const reads = () =>
    TestBed.inject(HttpTestingController)
      .match(() => true)
      .map((read) => {
        read.flush({ balance: 70, reserved: 0, lscn: '1' });
        return read.request.url.split('/').at(-1);
      });
  return { connections, reloads, reads };
}

const both = ['balance', 'free-bet'];

describe('after a login, the balances', () => {
  beforeEach(() => vi.useFakeTimers());
  afterEach(() => vi.useRealTimers());

  it('are read once, when the connection stands', () => {
    const { connections, reads } = logIn();
    vi.advanceTimersByTime(300);
    expect(reads()).toEqual([]);

    connections.next();
    vi.advanceTimersByTime(60_000);

    expect(reads()).toEqual(both);
    const shown: unknown[] = [];
    const balanceService = TestBed.inject(BalanceService);
    balanceService.getInternetBalanceSubject().subscribe((state) => shown.push(state?.balance));
    balanceService.getFreebetBalanceSubject().subscribe((state) => shown.push(state?.balance));
    expect(shown).toEqual([70, 70]);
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
});
