import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { AuthStateService } from '../base/session/auth-state.service';
import { OperatorMessages, providePlatform } from '../platform.fixture';
import { BalanceReadsService } from './balance-reads.service';
import type { BalanceState } from './balance-records';
import { BalanceService } from './balance.service';

const session = { token: 'T', utkn: 'U', remembered: true };

function logIn() {
  localStorage.clear();
  TestBed.configureTestingModule({ providers: providePlatform() });
  const authStateService = TestBed.inject(AuthStateService);
  const balanceReadsService = TestBed.inject(BalanceReadsService);
  const requests = TestBed.inject(HttpTestingController);
  let shown: BalanceState | null = null;
  TestBed.inject(BalanceService)
    .getInternetBalanceSubject()
    .subscribe((state) => (shown = state));
  authStateService.start(session);

  const next = () => requests.match((request) => request.url.endsWith('/account/balance'))[0];
  const read = () => {
    balanceReadsService.read();
    return next();
  };
  const push = (state: BalanceState) =>
    TestBed.inject(OperatorMessages).send('balance', { account: 'cash', ...state });
  return { authStateService, next, push, read, shown: () => shown?.balance ?? null };
}

const account = (balance: number, lscn: string) => ({ balance, reserved: 0, lscn });

describe('the balance', () => {
  it('has the newest state, in whatever order answers and messages arrive', () => {
    const { read, shown, push } = logIn();
    const early = read();

    push(account(80, '12'));
    early.flush(account(100, '9'));
    expect(shown()).toBe(80);

    push(account(90, '11'));
    expect(shown()).toBe(80);
  });

  it('of one player is never shown to the next', () => {
    const { authStateService, read, shown } = logIn();
    read().flush(account(100, '9'));
    const pending = read();

    authStateService.start({ ...session, token: 'other' });

    expect(pending.cancelled).toBe(true);
    expect(shown()).toBeNull();
    read().flush(account(5, '2'));
    expect(shown()).toBe(5);
  });

  it('stays when reading it fails, and is read again until there is an answer', () => {
    vi.useFakeTimers();
    onTestFinished(() => void vi.useRealTimers());
    const { next, read, shown } = logIn();
    read().flush(account(100, '9'));

    let request = read();
    for (let tries = 0; tries < 6; tries++) {
      request.flush(null, { status: 503, statusText: '' });
      expect(shown()).toBe(100);
      vi.advanceTimersByTime(60_000);
      request = next();
    }
    request.flush(account(80, '10'));

    expect(shown()).toBe(80);
  });
});
